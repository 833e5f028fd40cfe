/*
 * Counts the changes under way per owner, with one deadline for each owner that every Begin moves
 * to ten seconds ahead, so that saving waits for them but not for ever.
 */
#include "data/save/open_transactions.h"

#include <algorithm>

#include "engine/app/application.h"

namespace Velmora {

namespace {

constexpr double LongestTransaction = 10;  // seconds
constexpr double LongestTransactionAtQuit = 2;
constexpr int FramesForRecords = 4;

double Now() {
    return Application::Current().GetClock().FrameRealTime();
}

}  // namespace

void OpenTransactions::Begin(const void* owner) {
    Transactions& own = open[owner];
    // After its deadline an owner counts from one again, so changes that were never ended don't
    // pile up. A new entry, with deadline 0, normally takes this way too.
    if (Now() >= own.deadline) own.count = 0;
    ++own.count;
    own.deadline = Now() + LongestTransaction;
}

void OpenTransactions::End(const void* owner) {
    const auto own = open.find(owner);
    if (own != open.end() && --own->second.count <= 0) open.erase(own);
    framesForRecords = FramesForRecords;
}

void OpenTransactions::HurryUp() {
    // Only shortens: 8 seconds left become 2, but 1 second stays 1.
    for (auto& [owner, own] : open) own.deadline = std::min(own.deadline, Now() + LongestTransactionAtQuit);
}

void OpenTransactions::OnFrame() {
    if (framesForRecords > 0) --framesForRecords;
}

bool OpenTransactions::IsAnyOpen() const {
    return std::ranges::any_of(open, [now = Now()](const auto& own) { return now < own.second.deadline; });
}

}  // namespace Velmora
