#pragma once

#include "engine/animation/clip.h"

namespace Velmora {

// Objects that appear, move and are told something, at fixed times. Which objects is said by whoever plays
// it.
//
//   length: 2                                  # else up to the last entry
//   tracks:                                    # numbered from 0, in this order
//     - activate: Card                         # shown during these times, hidden otherwise
//       during: [[0, 1.5]]
//     - animate: Card motion
//       clips: [ { at: 0.2, clip: CardIn, speed: 2 } ]
//     - signal: Main
//       at: { 0.5: ShowText, 2: EndCeremony }
struct Timeline {
    struct Span {
        double start = 0;
        double end = 0;
        std::shared_ptr<const Clip> clip;  // on tracks that animate
        float speed = 1;

        // The clip's own time at a time of the timeline; after the span it keeps its last one.
        float ClipTime(double time) const {
            return static_cast<float>((std::min(time, end) - start) * speed);
        }
        // The clip's events, each at its time of the timeline.
        std::vector<std::pair<double, const Clip::Event*>> Events() const;
    };
    struct Signal {
        double time = 0;
        std::string name;
    };
    struct Track {
        enum class Kind { Activation, Animation, Signals };
        Kind kind = Kind::Signals;
        std::string name;
        std::vector<Span> spans;
        std::vector<Signal> signals;
    };

    std::string name;
    double length = 0;
    std::vector<Track> tracks;

    static Timeline Read(const TextNode& text, std::string_view name);
};

}  // namespace Velmora
