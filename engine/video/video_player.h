#pragma once

#include <memory>
#include <string>
#include <variant>

#include "engine/base/event.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

class StageImage;
class Template;

// A film. There is no codec: its picture is a stage with a camera, and a timeline that plays when it is shown.
struct VideoClip {
    float length = 0;  // seconds
    std::shared_ptr<Template> stage;

    static void Describe(Description& clip);
};

// Plays a clip, or the film at an address. Whoever shows a film goes by its subtitles, not by its end.
class VideoPlayer : public Component {
public:
    using Source = std::variant<std::monostate, std::shared_ptr<VideoClip>, std::string>;

    Ref<StageImage> picture;
    Event<const std::string&> errorReceived;

    const Source& GetSource() const { return source; }
    void SetClip(std::shared_ptr<VideoClip> clip) { source = std::move(clip); }
    void SetUrl(std::string url) { source = std::move(url); }

    // False, and an error, for a source that can't be played: none, or a file.
    bool Prepare();
    // Prepares, and plays from the beginning. The last picture stays until Stop.
    void Play();
    void Stop();
    bool IsPlaying() const { return isPlaying; }
    double Time() const { return time; }

    void OnUpdate() override;

    static void Describe(Description& player);

private:
    Source source;
    bool isPlaying = false;
    double time = 0;
};

}  // namespace Velmora
