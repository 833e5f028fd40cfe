/*
 * Plays a game and reports on its views and labels along the way. Each step runs one frame of the
 * game, measures the labels at intervals and then looks for views it hasn't seen, for which it
 * runs further frames before taking a picture. While the object lives, labels are also translated
 * back to English through it. The sets of views and findings last for the whole run, so that later
 * steps don't repeat a report.
 */
#include "app/sheet/inspected_game.h"

#include <fmt/format.h>

#include "app/sheet/label_check.h"
#include "engine/assets/assets.h"
#include "engine/assets/text_asset.h"
#include "engine/base/enum.h"
#include "engine/files/files.h"
#include "engine/robot/label_readings.h"
#include "engine/ui/label.h"
#include "engine/ui/ui_rect.h"
#include "services/localization/localization_service.h"
#include "ui/views/base_view.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

constexpr int FramesBetweenMeasures = 12;
// During these waits the labels are measured every 10 frames. A loading view thus gets two
// measures, at 10 and 20, which is just what a finding needs to be printed; other views get six.
constexpr int FramesToSettle = 60, FramesOfLoading = 20;

BackTranslation::Texts ReadTexts(const std::string& language) {
    const std::string key = "Full/" + language;
    const TextNode file =
        TextNode::Parse(Application::Current().Get<Assets>().Get<TextAsset>(key)->text, key);
    BackTranslation::Texts texts;
    for (const TextNode& pair : file.Require("kvps").Items())
        texts[pair.Require("k").Word()] = pair.Require("v").Word();
    return texts;
}

// Without a view manager there are no views, and asking here doesn't create one.
std::vector<ViewId> ActiveViews() {
    const Ref<ViewManager> views = ViewManager::ExistingInstance();
    return views ? views->ActiveViews() : std::vector<ViewId>();
}

// The view and the end of the path, so that all cards of a list count as one place.
std::string PlaceOf(const SceneObject& object) {
    const Ref<BaseView> view = object.GetAbove<BaseView>();
    return fmt::format("{} {}/{}", view ? view->Object().Name() : "-", object.Parent()->Name(),
                       object.Name());
}

// These draw nothing of their own when they open.
bool IsInvisible(ViewId view) {
    return view == View::GameplayBlockerView || view == View::CeremonyBlockerView ||
           view == View::DooberView || view == View::CardPackOpeningPreloadView;
}

}  // namespace

InspectedGame::InspectedGame(const Options& options) : Game(options), pictureFolder(options.pictures) {
    SetLabelTranslator([this](const Label& label) { return InEnglish(label); });
}

// The translator holds this object's address, so it has to be taken back before the object goes.
InspectedGame::~InspectedGame() {
    SetLabelTranslator({});
}

void InspectedGame::Step() {
    Game::Step();
    if (HasEnded()) return;
    if (++frames % FramesBetweenMeasures == 0) MeasureLabels();
    LookAtNewViews();
}

// The robot would go on at once, so the game runs by itself until the view has come in. It does so without
// pictures too, so that both kinds of run play alike.
void InspectedGame::LookAtNewViews() {
    for (const ViewId view : ActiveViews()) {
        const bool isLoading = ViewManager::Instance().GetViewLayerId(view) == Layer::Loading;
        // What lies behind a loading view isn't marked as seen yet, so a later step comes back to
        // it.
        if (!isLoading && ViewManager::Instance().GetViewIdOnLayer(Layer::Loading) != NoView) continue;
        if (!seenViews.insert(view).second) continue;
        const auto isOpen = [&] { return !HasEnded() && std::ranges::count(ActiveViews(), view) > 0; };
        const int wait = IsInvisible(view) ? 0 : isLoading ? FramesOfLoading : FramesToSettle;
        for (int frame = 1; frame <= wait && isOpen(); ++frame) {
            // The step of the base class, since our own would come back into this method for the
            // views that open meanwhile.
            Game::Step();
            if (frame % 10 == 0 && isOpen()) MeasureLabels();
        }
        if (!isOpen()) {
            // The view went before it had settled, so it gets another chance when it opens again.
            // The list that the loop runs over is out of date by now, hence the return.
            seenViews.erase(view);
            return;
        }
        const std::string name(ViewSelector::GetViewName(view));
        fmt::print("seen {}\n", name);
        const Path file = pictureFolder.parent_path() / "views" / (name + ".png");
        if (pictureFolder.empty() || IsInvisible(view) || FileExists(file)) continue;
        CreateFolder(file.parent_path());
        // Another script may be taking the same picture.
        const Path own = pictureFolder / (name + ".png");
        CreateFolder(pictureFolder);
        Game::SaveScreenshot(own);
        // The picture is written under the script's own folder first, so the shared one receives
        // it under its final name only when it is complete.
        std::filesystem::rename(own, file);
    }
}

// A fault counts when the label has it twice in a row at one place: what slides, pops or counts is in passing.
void InspectedGame::MeasureLabels() {
    std::vector<LabelFault> faults = CheckLabels();
    if (const BackTranslation* translation = Translation()) {
        for (const Ref<Label>& label : ShownLabels()) {
            if (translation->IsLeftInEnglish(label->Text())) faults.push_back({label, "is left in English"});
        }
    }
    std::set<std::string> findings;
    for (const auto& [label, what] : faults) {
        std::string line = fmt::format("label {} | {} | {}", PlaceOf(label->Object()), label->Text(), what);
        std::ranges::replace(line, '\n', ' ');
        const Vector3 corner = label->GetRect().WorldCorners()[0];
        // The corner belongs to the comparison but not to the printed line. A label that moves
        // gives a new finding each time and is held back, while one fault at several places is
        // printed once.
        const std::string finding = fmt::format("{} {:.1f} {:.1f}", line, corner.x, corner.y);
        findings.insert(finding);
        // The order of the two conditions counts: a line enters the printed ones only when it is
        // confirmed, or its first sighting would silence it.
        if (lastFindings.contains(finding) && printedFindings.insert(line).second) fmt::print("{}\n", line);
    }
    lastFindings = std::move(findings);
}

void InspectedGame::SaveScreenshot(const std::string& path) {
    Game::SaveScreenshot(path);
    const std::vector<ViewId> views = ActiveViews();
    if (!views.empty()) fmt::print("picture {} shows {}\n", path, ViewSelector::GetViewName(views.back()));
}

BackTranslation* InspectedGame::Translation() {
    if (LocalizationService::Language() == DeviceLanguage::English) return nullptr;
    const std::string language = EnumName(LocalizationService::Language());
    // The texts of both languages are read once for each language. The map keeps its entries in
    // place, so a pointer handed out earlier stays good when another language is added.
    if (!translations.contains(language))
        translations.try_emplace(language, ReadTexts("English"), ReadTexts(language));
    return &translations.at(language);
}

std::vector<std::string> InspectedGame::InEnglish(const Label& label) {
    std::vector<std::string> readings;
    BackTranslation* const translation = Translation();
    // A text that is still being written out gives no readings until half of its letters show: one
    // of 20 letters needs 10.
    if (!translation || label.VisibleLetters() < label.LetterCount() / 2) return readings;
    for (const std::string& english : translation->Of(label.Text()))
        readings.push_back(RichText(english, label.ReadsTags()).Plain(std::numeric_limits<int>::max()));
    return readings;
}

}  // namespace Velmora
