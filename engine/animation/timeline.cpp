/*
 * Turns the text of a timeline into sorted tracks and works out when a clip's events fall on the
 * timeline. Reading goes from the timeline to its tracks to their spans and signals, and an
 * unknown entry or a bad value fails at the node where it stands. Sorting happens once per track,
 * so the length can be taken from the last signal. The length must be known before signals are
 * checked against it.
 */
#include "engine/animation/timeline.h"

#include "engine/animation/animation_assets.h"

namespace Velmora {

namespace {

using Span = Timeline::Span;
using Track = Timeline::Track;

Span ReadActivation(const TextNode& text) {
    const std::vector<TextNode>& ends = text.Items();
    // Equal ends are allowed and give a span without duration.
    if (ends.size() != 2 || ends[1].AsNumber() < ends[0].AsNumber()) text.Fail("write a time as [from, to]");
    return {ends[0].AsNumber(), ends[1].AsNumber()};
}

Span ReadClipSpan(const TextNode& text) {
    Span span;
    for (const auto& [name, value] : text.Entries()) {
        if (name == "at")
            span.start = value.AsNumber();
        else if (name == "clip")
            span.clip = ReadClip(value);
        else if (name == "speed")
            span.speed = static_cast<float>(value.AsNumber());
        else if (name != "length")
            value.Fail("a clip on a track has no entry '" + name + "'");
    }
    if (!span.clip) text.Fail("'clip' is missing");
    if (span.speed <= 0) text.Fail("a clip's speed is above 0");
    // Looked up after the loop, because the default needs the clip and its speed, which may be
    // written in any order. A clip of length 1 at 0.5 with speed 2 ends at 0.5 + 1 / 2 = 1. A
    // written length is in the timeline's time and isn't divided by the speed.
    const TextNode* length = text.Find("length");
    span.end = span.start + (length ? length->AsNumber() : span.clip->length / span.speed);
    return span;
}

Track ReadTrack(const TextNode& text) {
    Track track;
    for (const auto& [name, value] : text.Entries()) {
        if (name == "activate" || name == "animate" || name == "signal") {
            track.name = value.Word();
            track.kind = name == "activate"  ? Track::Kind::Activation
                         : name == "animate" ? Track::Kind::Animation
                                             : Track::Kind::Signals;
        } else if (name == "during") {
            for (const TextNode& span : value.Items()) track.spans.push_back(ReadActivation(span));
        } else if (name == "clips") {
            for (const TextNode& span : value.Items()) track.spans.push_back(ReadClipSpan(span));
        } else if (name == "at") {
            for (const auto& [time, signal] : value.Entries()) {
                const double at = signal.NumberIn(time);
                // One time may carry several signals: 0.6: [First, Second] becomes two entries
                // with the same time.
                for (const TextNode& each : signal.OneOrMany()) track.signals.push_back({at, each.Word()});
            }
        } else {
            value.Fail("a track has no entry '" + name + "'");
        }
    }
    if (track.name.empty()) text.Fail("a track begins with activate, animate or signal, and its name");
    // A stable sort keeps entries with the same time in the order of the text, which is the order
    // signals are told in.
    std::stable_sort(track.spans.begin(), track.spans.end(),
                     [](const auto& a, const auto& b) { return a.start < b.start; });
    std::stable_sort(track.signals.begin(), track.signals.end(),
                     [](const auto& a, const auto& b) { return a.time < b.time; });
    return track;
}

}  // namespace

Timeline Timeline::Read(const TextNode& text, std::string_view givenName) {
    Timeline timeline;
    timeline.name = text.WordOr("name", givenName);
    for (const auto& [name, value] : text.Entries()) {
        if (name == "tracks") {
            for (const TextNode& track : value.Items()) timeline.tracks.push_back(ReadTrack(track));
        } else if (name != "name" && name != "length") {
            value.Fail("a timeline has no entry '" + name + "'");
        }
    }
    // A written length wins, even if spans reach beyond it.
    if (const TextNode* length = text.Find("length")) {
        timeline.length = length->AsNumber();
    } else {
        for (const Track& track : timeline.tracks) {
            // Spans are sorted by start and not by end, so each has to be looked at; for signals
            // the last one is enough.
            for (const Span& span : track.spans) timeline.length = std::max(timeline.length, span.end);
            if (!track.signals.empty())
                timeline.length = std::max(timeline.length, track.signals.back().time);
        }
    }
    // A signal behind the end would never come, and whoever waits for it would wait for ever.
    for (const Track& track : timeline.tracks) {
        for (const Signal& signal : track.signals) {
            // A signal exactly at the end is allowed.
            if (signal.time < 0 || signal.time > timeline.length)
                text.Fail("signal '" + signal.name + "' lies outside of the timeline's length");
        }
    }
    return timeline;
}

std::vector<std::pair<double, const Clip::Event*>> Timeline::Span::Events() const {
    std::vector<std::pair<double, const Clip::Event*>> events;
    if (!clip || clip->events.empty()) return events;
    // Each round is one pass of the clip, which takes its length divided by speed. With length 1,
    // speed 2 and a span from 0.5 to 2, a looping clip's event at 0.5 comes at 0.75, 1.25 and
    // 1.75. Events past the span's end are left out.
    for (double pass = start; pass <= end; pass += clip->length / speed) {
        for (const Clip::Event& event : clip->events) {
            // Points into the clip, so the result is valid as long as the clip lives, which the
            // span's shared pointer sees to.
            if (const double at = pass + event.time / speed; at <= end) events.emplace_back(at, &event);
        }
        // A looping clip without length would not move the pass forward, and the loop would not
        // end.
        if (!clip->loop || clip->length <= 0) break;
    }
    return events;
}

}  // namespace Velmora
