#pragma once

namespace Velmora {

// How a movement gathers and loses speed. In: slow start. Out: slow end.
// clang-format off
enum class Ease {
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,
    InElastic, OutElastic, InOutElastic,
    InBounce, OutBounce, InOutBounce,
};
// clang-format on

// What every tween uses that names none.
inline constexpr Ease DefaultEase = Ease::OutQuad;

// The share of the way done at a share of the time. Exactly 0 at 0 and 1 at 1; between them Back and Elastic
// leave that range.
inline float Eased(Ease ease, float time);

float EasedByKind(Ease ease, float time);  // for the many that are rarer than these two

inline float Eased(Ease ease, float time) {
    if (time <= 0) return 0;
    if (time >= 1) return 1;
    if (ease == Ease::OutQuad) return time * (2 - time);
    if (ease == Ease::Linear) return time;
    return EasedByKind(ease, time);
}

}  // namespace Velmora
