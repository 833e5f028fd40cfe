#pragma once

#include <functional>
#include <utility>

// For developer pages, which show and change what a class keeps to itself. The class needs to know nothing of
// it, and a wrong name doesn't compile.
//
//   PRIVATE_MEMBER(Trackers, LoadingService, trackers)      // beside the page, outside of functions
//   PRIVATE_MEMBER(StepTime, AuctionTimeTracker, StepTime)
//
//   context.AddLabel(Format("{0} trackers", Trackers(service).size()));
//   if (context.AddButton("Step")) StepTime(tracker, 5);
//
// This works since access rights aren't checked where a template is instantiated by name: the instantiation
// hands the pointer to the member out through a friend function.
#if VELMORA_DEVELOPER
#define PRIVATE_MEMBER(name, Class, member)                                                                 \
    struct name##Key {                                                                                      \
        friend constexpr auto PointerTo(name##Key);                                                         \
    };                                                                                                      \
    template <auto pointer>                                                                                 \
    struct name##Opener {                                                                                   \
        friend constexpr auto PointerTo(name##Key) {                                                        \
            return pointer;                                                                                 \
        }                                                                                                   \
    };                                                                                                      \
    template struct name##Opener<&Class::member>;                                                           \
    [[maybe_unused]] inline constexpr auto name = [](auto& owner, auto&&... arguments) -> decltype(auto) {  \
        return std::invoke(PointerTo(name##Key()), owner, std::forward<decltype(arguments)>(arguments)...); \
    };
#endif
