#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/debug/debug_menu_context.h"
#include "engine/app/application.h"
#include "engine/base/type.h"
#include "engine/scene/world.h"

namespace Velmora {

// Fields that pages use again in every frame.
class DebugFieldPool {
public:
    // Without a key: the next one of its type in this frame. With a key: always the same.
    template <class T, class Make>
    T& Grab(std::string_view key, const Make& make) {
        Fields& fields = byType[&TypeOf<T>()];
        if (!key.empty()) {
            auto& field = fields.named[std::string(key)];
            if (!field) field = make();
            return static_cast<T&>(*field);
        }
        if (fields.count == fields.unnamed.size()) fields.unnamed.push_back(make());
        return static_cast<T&>(*fields.unnamed[fields.count++]);
    }
    void BeginFrame() {
        for (auto& [type, fields] : byType) fields.count = 0;
    }

private:
    struct Fields {
        std::size_t count = 0;
        std::vector<std::unique_ptr<DebugField>> unnamed;
        std::map<std::string, std::unique_ptr<DebugField>> named;
    };
    std::map<const Type*, Fields> byType;
};

// What the menu shows: notebooks and their pages.
class DebugMenuContent {
public:
    explicit DebugMenuContent(TitleField title) : title(std::move(title)) {}
    virtual ~DebugMenuContent() = default;

    // Writes the content, once a frame while it can be seen.
    virtual void Draw(DebugMenuContext& context) = 0;
    // Draws on the screen itself, in every pass of Gui, also while the menu is closed.
    virtual void OnGUI(DebugMenuContext& context) {}

    TitleField& GetTitleField() { return title; }
    const std::string& Title() const { return title.Text(); }
    bool ShowContent() const { return title.ShowContent(); }

protected:
    TitleField title;
};

// A page of the menu. Pages form a tree: a page is shown while all above it are open.
//
//   class RentPage : public DebugMenuPageOf<RentService> {
//   public:
//       RentPage() : DebugMenuPageOf("Rent") {}
//       void Draw(RentService& service, DebugMenuContext& context) override {
//           context.AddLabel(Format("{0} tenants", service.TenantCount()));
//           if (context.AddButton("Collect all")) service.CollectAll();
//       }
//   };
//
//   RegisterDebugPages<RentPage>("CITY:City");  // once, where the room registers its components
class DebugMenuPage : public DebugMenuContent {
public:
    explicit DebugMenuPage(std::string title) : DebugMenuContent(TitleField(std::move(title))) {}

    void Draw(DebugMenuContext& context) override {}
    virtual void DrawTitle(DebugMenuContext& context);

    // Places it in the tree. Throws when the tree would bite its tail.
    virtual void SetParent(std::shared_ptr<DebugMenuPage> newParent);
    const std::shared_ptr<DebugMenuPage>& Parent() const { return parent; }
    int ParentCount() const { return parentCount; }         // how far it is indented
    const std::string& Address() const { return address; }  // "MAIN/Settings/Sound"
    virtual bool IgnoreIndent() const { return false; }

    // Roots and the pages right below them always are. A deeper page that isn't leaves the menu for good.
    bool Enabled() const { return enabled || !parent || !parent->parent; }
    void SetEnabled(bool value) { enabled = value; }
    bool IsActiveInHierarchy() const;
    bool IsBelow(const DebugMenuPage& other) const;

    template <class T>
    T& GrabField(std::string_view key = {}) {
        return GrabField<T>(key, [] { return std::make_unique<T>(); });
    }
    template <class T, class Make>
    T& GrabField(std::string_view key, const Make& make) {
        DebugFieldPool& pool = key.empty() ? SharedFields() : fields;
        return pool.Grab<T>(key, make);
    }
    static void ClearLastDebugFrame() { SharedFields().BeginFrame(); }

private:
    static DebugFieldPool& SharedFields() { return Application::Current().Get<DebugFieldPool>(); }

    DebugFieldPool fields;
    std::shared_ptr<DebugMenuPage> parent;
    int parentCount = 0;
    std::string address;
    bool enabled = true;
};

class RootMenuPage : public DebugMenuPage {
public:
    explicit RootMenuPage(std::string title) : DebugMenuPage(std::move(title)) {
        this->title.SetShowContent(true);
    }
    bool IgnoreIndent() const override { return true; }
};

// A folder.
class ContainerMenuPage : public DebugMenuPage {
public:
    using DebugMenuPage::DebugMenuPage;
};

// A page about a service, a component or another tracked object. Without a given owner it shows the running
// service, or the first such component of the scenes.
template <class T>
class DebugMenuPageOf : public DebugMenuPage {
public:
    explicit DebugMenuPageOf(std::string title) : DebugMenuPage(std::move(title)) {}
    DebugMenuPageOf(T& owner, std::string title)
        : DebugMenuPage(std::move(title)), owner(&owner), hasOwner(true) {}

    void Draw(DebugMenuContext& context) final {
        if (const Ref<T> found = Owner())
            Draw(*found, context);
        else
            context.AddLabel(std::string(TypeName<T>()) + " isn't running");
    }
    virtual void Draw(T& owner, DebugMenuContext& context) = 0;

protected:
    Ref<T> Owner() const {
        if (hasOwner) return owner;
        if constexpr (requires { T::ExistingInstance(); })
            return T::ExistingInstance();
        else if constexpr (std::is_base_of_v<Component, T>)
            return Application::Current().GetWorld().template FindFirst<T>();
        else
            return nullptr;
    }

private:
    Ref<T> owner;
    bool hasOwner = false;
};

}  // namespace Velmora
