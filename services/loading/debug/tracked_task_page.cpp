/*
 * Draws the tracked tasks of loading as bars, with how long they took and when they ran. The page
 * first walks the trackers to find the total stretch of time, then cuts the list into runs of
 * neighbours that look alike and gives each run to one field. The field's Draw turns a run into
 * text, colour, progress and times; its OnGUI paints from what Draw has stored, so Draw must come
 * first.
 */
#include "services/loading/debug/tracked_task_page.h"

#include "core/debug/private_member.h"
#include "core/debug/rect_helper.h"
#include "engine/gui/gui.h"
#include "services/loading/debug/loading_provider_page.h"

namespace Velmora {

PRIVATE_MEMBER(FirstFrameOfLoading, LoadingProcessService, firstRealtimeFrame)

namespace {

constexpr float TIME_BLOCK_COUNT = 3;  // room for the duration, in heights of a bar
constexpr std::size_t MAX_NAME_LENGTH = 25;

std::string NameOf(const LoadingTaskType& task) {
    std::string name(task.type->Name());
    constexpr std::string_view longPrefix = "ContentAccess";
    return name.starts_with(longPrefix) ? "CLK_" + name.substr(longPrefix.size()) : name;
}

// Tasks of one type have one colour everywhere.
Color ColorOf(const LoadingTaskType& task) {
    // A hash of 450 gives 450 % 360 = 90 and so a hue of 0.25; two types may meet on one hue.
    const auto hash = static_cast<std::uint32_t>(std::hash<std::string_view>()(task.type->Name()));
    return ColorFromHsv({static_cast<float>(hash % 360) / 360, 0.4f, 1});
}

// Status and times are left out, so tasks at different stages can share a bar.
bool LookAlike(const LoadingTaskTracker& a, const LoadingTaskTracker& b) {
    return a.IsSameTask(b) && a.IsMovedTask() == b.IsMovedTask() &&
           a.IsMovedBookend() == b.IsMovedBookend() && a.IsBlockerTask() == b.IsBlockerTask();
}

// Three alike blocker tasks that were moved read "X---[x3] Name": marks first, then the count,
// then the name. Just the main name is shortened, not the one after the arrow.
std::string Label(const LoadingTaskTracker& task, std::size_t count) {
    std::string label = task.IsBlockerTask() ? "X-" : "";
    if (task.IsMovedBookend()) label += "++";
    if (task.IsMovedTask()) label += "--";
    if (count > 1) label += Format("[x{0}]", count);
    std::string name = NameOf(task.MainTask());
    if (name.size() > MAX_NAME_LENGTH) name = name.substr(0, MAX_NAME_LENGTH) + "...";
    label += " " + name;
    if (!(task.SubTask() == task.MainTask())) label += " > " + NameOf(task.SubTask());
    return label;
}

}  // namespace

void LoadingTaskTrackerField::Draw(DebugMenuContext& context, std::span<const LoadingTaskTracker> tasks,
                                   const LoadingTrackerTimeRange& shownRange) {
    // The run must not be empty, which DrawBars ensures by starting each with one task. The first
    // task speaks for all in name, colour and progress.
    const LoadingTaskTracker& first = tasks.front();
    // What an earlier Draw left in this field has to go, or its times would pile up.
    ResetColors();
    times.clear();
    range = {};
    if (first.MainTask().isNotice) {
        unloadedColor = loadingColor = loadedColor = {0.3f, 0.5f, 1};
        // The empty duration tells OnGUI to draw a plain bar without a time box.
        duration.clear();
        const std::string text = Format("[t: {0:0.00}s, d: {1:0.00}s] {2}", first.Start(), first.Duration(),
                                        NameOf(first.MainTask()));
        return ProgressBarField::Draw(context, text, 1);
    }
    SetProgressMargin(3.0f / 7);  // what is needed to go on
    loadedColor = ColorOf(first.MainTask());
    range = shownRange;
    double sum = 0;
    for (const LoadingTaskTracker& task : tasks) {
        sum += task.Duration();
        times.push_back({task.Start(), task.End()});
    }
    // Rounds down: 1.239 becomes 1.23, where the format alone would give 1.24. Even zero yields
    // "0.00s ", so a task is not mistaken for a notice, whose duration is empty.
    duration = Format("{0:F2}s ", std::floor(sum * 100) / 100);
    // Status counts whole steps of seven and stepProgress adds a part of one: status 2 with 0.5
    // gives 2.5 / 7, about 0.36.
    ProgressBarField::Draw(context, Label(first, tasks.size()),
                           (first.stepProgress + static_cast<float>(first.Status())) / 7);
}

void LoadingTaskTrackerField::OnGUI(DebugMenuContext& context) {
    Gui& gui = context.GetGui();
    const DebugMenuStyle& style = context.Style();
    if (duration.empty()) return DrawBar(context, gui.Place(Text(), *style.labels[0]), *style.labels[0]);
    Rect bar = gui.Place(duration + Text(), *style.labels[1]);
    const Rect timeBox = RectHelper::TruncateX(bar, bar.size.y * TIME_BLOCK_COUNT);
    gui.Fill(timeBox, Black);
    gui.Label(timeBox, duration, *style.labels[2]);
    DrawBar(context, bar, *style.labels[0]);
    // An empty range would mean dividing by zero below.
    if (range.Duration() <= 0) return;
    for (const LoadingTrackerTimeRange& time : times) {
        const auto share = [&](double seconds) { return static_cast<float>(seconds / range.Duration()); };
        // With a range from 10 to 20 s and a bar 200 wide, a task from 12 to 15 s starts at 40 and
        // is 60 wide, in the lower half. The minimum width of 2 keeps short tasks visible.
        gui.Fill({bar.position + Vector2(share(time.start - range.start) * bar.size.x, bar.size.y / 2),
                  {std::max(2.0f, share(time.Duration()) * bar.size.x), bar.size.y / 2}},
                 {1, 0, 0, 0.5f});
    }
}

// ---------------------------------------------------------------------------------------------------------

void TrackedTaskPage::DrawOptions(DebugMenuContext& context) {
    const auto options = context.AddCategory("Options");
    if (!options) return;
    if (context.AddButton("time", showOverallTime ? "Hide overall time" : "Show overall time"))
        showOverallTime = !showOverallTime;
    if (context.AddButton("similar", collapseSimilar ? "Expand similar entries" : "Collapse similar entries"))
        collapseSimilar = !collapseSimilar;
    const auto row = context.DoHorizontal();
    const std::pair<RangeDraw, const char*> modes[] = {{RangeDraw::None, "Disable range draw"},
                                                       {RangeDraw::PerSection, "Draw range per section"},
                                                       {RangeDraw::Total, "Draw range as total"}};
    for (const auto& [mode, text] : modes) {
        const auto disabled = context.DoDisable(rangeDraw == mode);
        if (context.AddButton(text)) rangeDraw = mode;
    }
}

void TrackedTaskPage::Draw(LoadingProcessService& service, DebugMenuContext& context) {
    DrawOptions(context);
    const std::vector<LoadingTaskTracker>& tasks = service.Tasks().Trackers();
    if (!tasks.empty()) {
        LoadingTrackerTimeRange total{tasks.front().Start(), 0};
        double end = 0, notices = 0;
        for (const LoadingTaskTracker& task : tasks) {
            total.start = std::min(total.start, task.Start());
            end = std::max(end, task.End());
            if (!task.MainTask().isNotice) continue;
            // Notices set the end of the range: if the last one ends at 8 s and a task at 9 s, it
            // stays 8. The end over all tasks serves just when there is no notice.
            total.end = std::max(total.end, task.End());
            notices += task.Duration();
            if (showOverallTime)
                context.AddLabel(Format("+ {0:0.00}s > {1}", task.Duration(), task.MainTask().type->Name()));
        }
        if (total.end == 0) total.end = end;
        if (showOverallTime) {
            {
                const auto green = context.DoColor({0, 1, 0});
                context.AddLabel(Format("= {0:0.00}s > TOTAL DURATION", notices));
            }
            context.AddLabel(Format("Tracking start: {0:0.00}s (First frame: {1}s)", total.start,
                                    FirstFrameOfLoading(service)));
        }
        DrawBars(tasks, total, context);
    }
    for (auto& provider : service.GetAllProviders()) {
        if (dynamic_cast<GameLoadingServiceProvider*>(&provider)) DrawLoadingMachine(provider, context);
    }
}

void TrackedTaskPage::DrawBars(std::span<const LoadingTaskTracker> tasks,
                               const LoadingTrackerTimeRange& total, DebugMenuContext& context) {
    // With no range drawn this stays empty and OnGUI skips the times. Per section, tasks before
    // the first notice are measured against the total.
    LoadingTrackerTimeRange section = rangeDraw == RangeDraw::None ? LoadingTrackerTimeRange() : total;
    for (std::size_t begin = 0, end; begin < tasks.size(); begin = end) {
        end = begin + 1;
        while (collapseSimilar && end < tasks.size() && LookAlike(tasks[begin], tasks[end])) ++end;
        if (tasks[begin].MainTask().isNotice && rangeDraw == RangeDraw::PerSection)
            section = {tasks[begin].Start(), tasks[begin].End()};
        GrabField<LoadingTaskTrackerField>().Draw(context, tasks.subspan(begin, end - begin), section);
    }
}

}  // namespace Velmora
