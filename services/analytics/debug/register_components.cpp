/*
 * Adds a debug page that lists, for each event name, how often and how long ago the analytics
 * service processed it, and then the service's super parameters. The first draw subscribes a
 * handler to the service; from then on handler and page share one list of rows, so counting goes
 * on between draws. Each draw sorts that list in place by the chosen order.
 */
#include "core/debug/debug_notebook.h"
#include "services/analytics/analytics_service.h"

namespace Velmora {

namespace {

enum class EventSort { SortByTime, SortByName, SortByCount };

// Counts the events that leave, from when the page was first opened.
class AnalyticsMenuPage : public DebugMenuPageOf<AnalyticsService> {
public:
    AnalyticsMenuPage() : DebugMenuPageOf("Analytics service") {}

    void Draw(AnalyticsService& service, DebugMenuContext& context) override {
        // Without this test each draw would add one more handler, and one event would be counted
        // several times.
        if (watched.TryGet() != &service) {
            watched = &service;
            // The handler holds the list itself and not the page, so the rows stay valid even if
            // the page goes first.
            service.processed.Add(
                [rows = rows](const IAnalyticsEvent& event) { Record(*rows, event.Name()); });
        }
        DrawSortButtons(context);
        // Ascending: the longest unseen, the first by name or the rarest is on top. Being stable,
        // the sort leaves rows with equal counts where they were.
        std::ranges::stable_sort(*rows, [this](const EventRecording& a, const EventRecording& b) {
            if (sort == EventSort::SortByTime) return a.lastTime < b.lastTime;
            return sort == EventSort::SortByName ? a.name < b.name : a.count < b.count;
        });
        for (const EventRecording& row : *rows)
            context.AddLabel(Format("x{0} {1}: -{2:0.00}s ago", row.count, row.name, Now() - row.lastTime));
        if (const auto list = context.AddCategory("Super parameters"))
            for (const AnalyticsData& data : service.SuperParameters())
                context.AddLabel(data.Key() + ": " + data.ValueText());
    }

private:
    struct EventRecording {
        std::string name;
        int count = 0;
        double lastTime = 0;
    };

    static double Now() { return Application::Current().GetClock().RealTime(); }

    static void Record(std::vector<EventRecording>& rows, const std::string& name) {
        auto row = std::ranges::find(rows, name, &EventRecording::name);
        // Inserting may move the rows, so the iterator is taken anew. The count of 0 becomes 1
        // just below.
        if (row == rows.end()) row = rows.insert(row, EventRecording{name});
        ++row->count;
        row->lastTime = Now();
    }

    void DrawSortButtons(DebugMenuContext& context) {
        const auto row = context.DoHorizontal();
        for (const EventSort choice :
             {EventSort::SortByTime, EventSort::SortByName, EventSort::SortByCount}) {
            const auto disabled = context.DoDisable(choice == sort);
            if (context.AddButton(EnumName(choice))) sort = choice;
        }
    }

    Ref<AnalyticsService> watched;
    std::shared_ptr<std::vector<EventRecording>> rows = std::make_shared<std::vector<EventRecording>>();
    EventSort sort = EventSort::SortByTime;
};

}  // namespace

void RegisterServicesAnalyticsDebugComponents() {
    RegisterDebugPages<AnalyticsMenuPage>("BACK:Backend");
}

}  // namespace Velmora
