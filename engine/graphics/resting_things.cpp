#include "engine/graphics/resting_things.h"

#include <algorithm>

namespace Velmora {

namespace {

constexpr int MoverFrames = 300;  // who stands still for a moment is soon on the way again

}  // namespace

RestingThings::Picture RestingThings::Update(bool isViewChanged, const std::vector<Thing>& things) {
    ++frame;
    looks.swap(looksBefore);
    looks.clear();
    for (const Thing& thing : things) looks.push_back(thing.look);
    std::ranges::sort(looks);
    if (isViewChanged || !FindMovers(things)) {
        picture.clear();
        return Picture::None;
    }
    std::uint64_t restingCorners = 0;
    for (const Thing& thing : things) {
        if (!Rests(thing)) continue;
        restingCorners += thing.corners;
        if (!IsInPicture(thing.look)) extraCorners += thing.corners;
    }
    // A new picture is worth it as soon as its price has been paid for things that could be in it.
    if (!picture.empty() && std::ranges::includes(looks, picture) && extraCorners <= pictureCorners)
        return Picture::Kept;
    picture.clear();
    for (const Thing& thing : things) {
        if (Rests(thing)) picture.push_back(thing.look);
    }
    std::ranges::sort(picture);
    picture.erase(std::ranges::unique(picture).begin(), picture.end());
    pictureCorners = restingCorners;
    extraCorners = 0;
    return picture.empty() ? Picture::None : Picture::New;
}

bool RestingThings::IsInPicture(std::uint64_t look) const {
    return std::ranges::binary_search(picture, look);
}

// Returns false when so much has changed that it's rather the light or a mode than things that move.
bool RestingThings::FindMovers(const std::vector<Thing>& things) {
    std::uint64_t all = 0, changed = 0;
    const auto isNew = [&](const Thing& thing) {
        return thing.look != 0 && !std::ranges::binary_search(looksBefore, thing.look);
    };
    for (const Thing& thing : things) {
        all += thing.corners;
        if (isNew(thing)) changed += thing.corners;
    }
    if (changed * 2 > all) return false;
    std::erase_if(movers, [this](const Mover& mover) { return frame - mover.lastMove > MoverFrames; });
    for (const Thing& thing : things) {
        if (!isNew(thing)) continue;
        const auto known = std::ranges::find(movers, thing.mesh, &Mover::mesh);
        if (known != movers.end())
            known->lastMove = frame;
        else
            movers.push_back({thing.mesh, frame});
    }
    return true;
}

bool RestingThings::Rests(const Thing& thing) const {
    return thing.look != 0 && std::ranges::find(movers, thing.mesh, &Mover::mesh) == movers.end();
}

}  // namespace Velmora
