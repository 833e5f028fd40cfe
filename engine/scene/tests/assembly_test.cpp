/*
 * Checks how objects are built from text: values, references, calls, templates, copies and the
 * messages for mistakes. Door is the sample component, with one field for each kind of value and
 * two operations that leave a visible trace in its angle. Most tests read a short text through
 * Read, then look at the tree or fire knocked and compare angles. No test puts an object into a
 * scene, so no hooks run.
 */
#include "engine/scene/assembly.h"

#include <gtest/gtest.h>

#include "engine/app/application.h"
#include "engine/scene/bound_event.h"
#include "engine/scene/world.h"

namespace Velmora {
namespace {

enum class Mood { Calm, Angry };

struct Visitor {
    std::string name;
    int age = 0;
    static void Describe(Description& description) {
        using Self = Visitor;
        description.Add<&Self::name, &Self::age>();
    }
};

class Door : public Component {
public:
    float angle = 0;
    Mood mood = Mood::Calm;
    Ref<Door> neighbour;
    std::vector<Visitor> visitors;
    Color color;
    // Its calls come from the text; the tests fire it by hand.
    BoundEvent<> knocked;

    void Open() { angle = 90; }
    void Turn(float degrees) { angle += degrees; }

    static void Describe(Description& door) {
        using Self = Door;
        door.Add<&Self::angle, &Self::mood>();
        // Unlike the fields given to Add, this one is declared as optional.
        door.AddOptional<&Self::neighbour>();
        door.Add<&Self::visitors, &Self::color, &Self::knocked>();
        door.AddOperation<&Self::Open, &Self::Turn>();
    }
};

// The class has to be registered before the text can name it. The file name is made up and comes
// back in the messages of the mistakes test.
std::unique_ptr<SceneObject> Read(const std::string& text, const TemplateSource& templates = {}) {
    RegisterComponents<Door>();
    return ReadObject(TextNode::Parse(text, "house.yaml"), templates);
}

// The neighbour and the first call name an object that comes later in the text and lies below one
// that is switched off, so neither may keep it from being found.
constexpr const char* house = R"(name: House
position: [1, 2, 3]
layer: Building
components:
  - Door:
      angle: 12.5
      mood: Angry
      color: "#FF000080"
      neighbour: Back/Inner
      visitors: [ { name: Ann, age: 30 }, { name: Ben } ]
      knocked: [ "Back/Inner:Door.Open", { call: ".:Door.Turn", with: 30 } ]
children:
  - name: Back
    active: false
    children: [ { name: Inner, components: [ Door ] } ]
)";

TEST(Assembly, ReadsValuesRecordsReferencesAndCalls) {
    const auto object = Read(house);
    const Ref<Door> door = object->Get<Door>();
    const Ref<Door> inner = object->Find("Back/Inner")->Get<Door>();
    EXPECT_EQ(object->GetTransform().LocalPosition(), Vector3(1, 2, 3));
    EXPECT_EQ(LayerName(object->Layer()), "Building");
    EXPECT_FALSE(object->Find("Back")->IsActiveSelf());
    EXPECT_EQ(door->mood, Mood::Angry);
    EXPECT_EQ(door->neighbour, inner);
    ASSERT_EQ(door->visitors.size(), 2u);
    EXPECT_EQ(door->visitors[0].age, 30);
    // The last two digits of the color are its alpha: 80 is 128 of 255, or 0.502, hence the
    // tolerance.
    EXPECT_NEAR(door->color.a, 0.5f, 0.01f);

    door->knocked();
    // The second call turns the door itself: 12.5 + 30 = 42.5. The first opens the inner one,
    // which goes to 90.
    EXPECT_EQ(door->angle, 42.5f);
    EXPECT_EQ(inner->angle, 90);
}

// A slash in front leads to another root of the same text. The two doors name each other, so
// whichever is built first refers to one that isn't there yet.
TEST(Assembly, ReferencesLeadFromRootToRoot) {
    RegisterComponents<Door>();
    const auto objects = ReadObjects(TextNode::Parse(R"(objects:
  - { name: House, components: [ Door: { neighbour: /Shed/Back, knocked: "/Shed/Back:Door.Open" } ] }
  - { name: Shed, children: [ { name: Back, components: [ Door: { neighbour: /House } ] } ] }
)",
                                                     "street.yaml"),
                                     {});
    const Ref<Door> door = objects[0]->Get<Door>();
    ASSERT_TRUE(door->neighbour);
    EXPECT_EQ(door->neighbour->neighbour, door);
    door->knocked();
    EXPECT_EQ(door->neighbour->angle, 90);
}

TEST(Assembly, ACopyIsWholeAndItsOwn) {
    const auto original = Read(house);
    const auto copy = Clone(*original);
    const Ref<Door> inner = copy->Find("Back/Inner")->Get<Door>();
    // The reference has to lead to the inner door of the copy, not to that of the original.
    EXPECT_EQ(copy->Get<Door>()->neighbour, inner);
    copy->Get<Door>()->knocked();
    EXPECT_EQ(inner->angle, 90);
    // Had the copied call kept its old target, this angle would be 90.
    EXPECT_EQ(original->Find("Back/Inner")->Get<Door>()->angle, 0);
}

// The entry for Door changes the one from the template and adds no second: the angle becomes 3,
// while the mood, which the entry leaves out, stays Angry.
TEST(Assembly, AnObjectCanBeginAsATemplate) {
    const std::shared_ptr<const SceneObject> plain = Read(house);
    // The source answers with the same object whatever name is asked for.
    const auto object = Read("name: Villa\ntemplate: House\ncomponents: [ { Door: { angle: 3 } } ]",
                             [&](const TextNode&) { return plain; });
    EXPECT_EQ(object->Name(), "Villa");
    ASSERT_EQ(object->GetAll<Door>().size(), 1u);
    EXPECT_EQ(object->Get<Door>()->angle, 3);
    EXPECT_EQ(object->Get<Door>()->mood, Mood::Angry);
}

TEST(Assembly, ComponentsOfOneClassAreChangedInTheirOrder) {
    const std::shared_ptr<const SceneObject> plain =
        Read("name: House\ncomponents: [ { Door: { angle: 1 } }, { Door: { angle: 2 } } ]");
    const auto object =
        Read("name: Villa\ntemplate: House\ncomponents: [ { Door: { angle: 10 } }, Door, Door ]",
             [&](const TextNode&) { return plain; });
    std::vector<float> angles;
    for (const Ref<Door>& door : object->GetAll<Door>()) angles.push_back(door->angle);
    // The first entry changes 1 to 10, the second names a door without changing it and leaves 2,
    // and the third finds none left in the template and adds a new one with 0.
    EXPECT_EQ(angles, (std::vector<float>{10, 2, 0}));
}

TEST(Assembly, ChildrenOfATemplateGoByTheirNames) {
    const std::shared_ptr<const SceneObject> house =
        Read("{ name: House, children: [ { name: Door, children: [ { name: Bell } ] } ] }");
    const auto object = Read(R"({ name: Villa, template: House, children: [
        { name: Door, position: [1, 2, 3], children: [ { name: Bell, active: false }, { name: Mat } ] },
        { name: Tree }, { name: Tree } ] })",
                             [&](const TextNode&) { return house; });
    // Door is matched with the template's child, while both trees are new, although they share a
    // name: 1 + 2 = 3.
    ASSERT_EQ(object->ChildCount(), 3);
    const Ref<SceneObject> door = object->Find("Door");
    EXPECT_EQ(door->GetTransform().LocalPosition(), Vector3(1, 2, 3));
    // Matching goes on below: Bell is the template's, switched off, and Mat is added.
    EXPECT_EQ(door->ChildCount(), 2);
    EXPECT_FALSE(door->Find("Bell")->IsActiveSelf());
    // The template itself must stay as it was, with Bell as the one child of its door, since other
    // objects may begin from it.
    EXPECT_EQ(house->Child(0).ChildCount(), 1);
}

// Each text holds one mistake. The line in the message is that of the faulty entry, counted from
// 1: "angel" stands on the fourth line of its text.
TEST(Assembly, MistakesAreToldWithFileLineAndWord) {
    const struct {
        const char* text;
        const char* message;
    } cases[] = {
        {"name: A\ncomponents:\n  - Dor", "house.yaml:3: there is no component class 'Dor'"},
        {"name: A\ncomponents:\n  - Door:\n      angel: 3", "house.yaml:4: Door has no field 'angel'"},
        {"name: A\ncomponents:\n  - Door:\n      knocked: .:Door.Shut",
         "house.yaml:4: Door has no operation 'Shut'"},
        {"name: A\ncomponents:\n  - Door: { neighbour: B }",
         "house.yaml:3: there is no object 'B' seen from 'A'"},
        {"name: A\ncomponents:\n  - Door: { mood: Sad }", "house.yaml:3: 'Sad' is no Mood"},
        {"name: A\ncomponents:\n  - Door: { angle: wide }", "house.yaml:3: 'wide' is no number"},
        {"name: A\ncomponents:\n  - Door: { angle: inf }", "house.yaml:3: 'inf' is no number to work with"},
        {"name: A\nlayr: UI", "house.yaml:2: an object has no entry 'layr'"},
        {"name: [A", "house.yaml:1: end of sequence flow not found"},
    };
    for (const auto& example : cases) {
        try {
            Read(example.text);
            // Reached when nothing was thrown. The failure is noted and the loop goes on, so one
            // run shows all the cases that go wrong.
            ADD_FAILURE() << example.message;
        } catch (const TextError& error) {
            EXPECT_STREQ(error.what(), example.message);
        }
    }
}

}  // namespace
}  // namespace Velmora
