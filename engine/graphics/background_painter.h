#pragma once

#include <atomic>
#include <optional>

#include "engine/app/jobs.h"
#include "engine/graphics/texture.h"

namespace Velmora {

// The size of a square picture that is painted later. It takes no memory, nor do its copies.
const Bitmap& UnpaintedSquare(int size);

// Paints the pixels of textures on a thread of its own: Application::Get<BackgroundPainter>(). Nothing is painted
// before a frame is drawn, so runs without pictures pay nothing; in a window a picture appears a moment after it was
// asked for.
class BackgroundPainter {
public:
    // Runs on the other thread: it must own all that it uses.
    using Paint = std::function<Bitmap()>;

    ~BackgroundPainter() { isEnding = true; }

    // Gives a texture its pixels, or with a corner pastes a part into it, in the order of the calls. Without an
    // application it does so at once.
    static void Add(const std::shared_ptr<Texture>& texture, Paint paint,
                    std::optional<Vector2Int> corner = {});

    // The same for a painting of which the main thread must do a part, such as drawing with the renderer. They come
    // one at a time, and not in the frame that asks for them: that has a screen to load.
    static void AddPrepared(const std::shared_ptr<Texture>& texture, std::function<Paint()> prepare);

    // Before a frame is drawn: starts what is new, and puts what is finished into its texture.
    void Advance(bool waitsForAll);

private:
    struct Order {
        std::weak_ptr<Texture> texture;
        std::optional<Vector2Int> corner;
        Paint paint;
        std::future<Bitmap> picture;
    };

    struct Preparation {
        std::weak_ptr<Texture> texture;
        std::function<Paint()> prepare;
    };
    void Prepare();
    void TakeFinished();

    std::deque<Preparation> unprepared;
    bool wasAsked = false;  // since the last frame
    std::deque<Order> waiting, started;
    std::atomic<bool> isEnding = false;
    Jobs jobs;  // not the application's: a save must not wait behind pictures
};

}  // namespace Velmora
