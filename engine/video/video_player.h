#pragma once

#include <memory>
#include <string>
#include <variant>

#include "engine/scene/scene_object.h"

namespace Velmora {

// A film. So far the game has none with pictures: only its length counts.
struct VideoClip {
    float length = 0;  // seconds

    static void Describe(Description& clip);
};

// Plays a clip, or the film at an address. Whoever shows a film goes by its subtitles, not by its end.
class VideoPlayer : public Component {
public:
    using Source = std::variant<std::monostate, std::shared_ptr<VideoClip>, std::string>;

    const Source& GetSource() const { return source; }
    void SetClip(std::shared_ptr<VideoClip> clip) { source = std::move(clip); }
    void SetUrl(std::string url) { source = std::move(url); }

    void Play();
    void Stop() { isPlaying = false; }
    bool IsPlaying() const { return isPlaying; }
    double Time() const { return time; }

    void OnUpdate() override;

private:
    Source source;
    bool isPlaying = false;
    double time = 0;
};

}  // namespace Velmora
