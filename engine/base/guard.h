#pragma once

#include <string_view>
#include <utility>

namespace Velmora {

// Logs the exception that is being handled, with what was being done and for whom.
void ReportCaughtError(std::string_view doing, std::string_view whom = {});

// Runs a step that must not take its surroundings down. Returns whether it succeeded.
template <class Step>
bool Guard(std::string_view doing, Step&& step, std::string_view whom = {}) {
    try {
        std::forward<Step>(step)();
        return true;
    } catch (...) {
        ReportCaughtError(doing, whom);
        return false;
    }
}

// Runs a function when the scope ends, on every path: for busy flags and locks.
template <class Function>
class AtScopeEnd {
public:
    explicit AtScopeEnd(Function function) : function(std::move(function)) {}
    AtScopeEnd(const AtScopeEnd&) = delete;
    ~AtScopeEnd() { function(); }

private:
    Function function;
};

}  // namespace Velmora
