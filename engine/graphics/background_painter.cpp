/*
 * Carries paintings from the main thread to jobs and their pictures back into textures. Add queues
 * an order in waiting; AddPrepared queues a preparation, which later yields an order through Add.
 * Advance hands waiting orders to the jobs and moves them to started, whose finished pictures are
 * put into their textures from the front. The queues hold textures weakly, so work for one that
 * has gone is dropped.
 */
#include "engine/graphics/background_painter.h"

#include "engine/app/application.h"
#include "engine/base/guard.h"

namespace Velmora {

namespace {

void Put(Texture& texture, Bitmap picture, const std::optional<Vector2Int>& corner) {
    if (corner)
        texture.Paste(picture, corner->x, corner->y);
    else
        texture.SetPixels(std::move(picture));
}

}  // namespace

const Bitmap& UnpaintedSquare(int size) {
    // Not deleted, so the references stay valid even while the program ends. A map also keeps its
    // entries in place when others are added.
    static std::map<int, Bitmap>& known = *new std::map<int, Bitmap>;
    const auto [entry, isNew] = known.try_emplace(size);
    if (isNew) {
        entry->second = Bitmap(size, size);
        // Assigning a new vector gives the memory back, while clear would keep it. Width and
        // height stay.
        entry->second.Pixels() = std::vector<Color32>();
    }
    return entry->second;
}

void BackgroundPainter::Add(const std::shared_ptr<Texture>& texture, Paint paint,
                            std::optional<Vector2Int> corner) {
    if (Application* application = Application::TryCurrent())
        application->Get<BackgroundPainter>().waiting.push_back({texture, corner, std::move(paint)});
    else
        Put(*texture, paint(), corner);
}

void BackgroundPainter::AddPrepared(const std::shared_ptr<Texture>& texture, std::function<Paint()> prepare) {
    Application* application = Application::TryCurrent();
    if (!application) return Put(*texture, prepare()(), {});
    BackgroundPainter& painter = application->Get<BackgroundPainter>();
    painter.unprepared.push_back({texture, std::move(prepare)});
    painter.wasAsked = true;
}

void BackgroundPainter::Prepare() {
    // Taken off the queue first, so a preparation that fails is not tried again.
    const Preparation next = std::move(unprepared.front());
    unprepared.pop_front();
    const std::shared_ptr<Texture> texture = next.texture.lock();
    if (!texture) return;
    Guard("preparing a picture", [&] { Add(texture, next.prepare()); }, texture->Name());
}

void BackgroundPainter::TakeFinished() {
    // Stops at the first unfinished picture even if later ones are done, since two orders may
    // paint over the same place.
    for (; !started.empty() && IsDone(started.front().picture); started.pop_front()) {
        Order& order = started.front();
        // get throws again what the painting threw on its thread, so it is called within the
        // Guard.
        if (const std::shared_ptr<Texture> texture = order.texture.lock())
            Guard("painting", [&] { Put(*texture, order.picture.get(), order.corner); }, texture->Name());
    }
}

void BackgroundPainter::Advance(bool waitsForAll) {
    TakeFinished();
    // Calm means that no preparation was asked for since the last call and no painting is under
    // way. A preparation that succeeds fills waiting, which ends the loop below, so they come one
    // per frame unless waitsForAll is set.
    const bool isCalm = !std::exchange(wasAsked, false) && started.empty();
    while (!unprepared.empty() && (waitsForAll || (isCalm && waiting.empty()))) Prepare();
    for (Order& order : waiting) {
        if (order.texture.expired()) continue;
        // Paintings that begin after the destructor has set isEnding return an empty picture at
        // once.
        order.picture =
            jobs.Run([this, paint = std::move(order.paint)] { return isEnding ? Bitmap() : paint(); });
        started.push_back(std::move(order));
    }
    waiting.clear();
    if (!waitsForAll || started.empty()) return;
    jobs.WaitForAll();
    TakeFinished();
}

}  // namespace Velmora
