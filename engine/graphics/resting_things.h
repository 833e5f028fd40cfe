#pragma once

#include <cstdint>
#include <vector>

namespace Velmora {

// Finds out which of the things that a camera sees rest, so that one picture of them can serve for many frames
// and only what moves is drawn again. Nobody has to tell: a thing rests while it looks as in the frame before.
class RestingThings {
public:
    struct Thing {
        std::uint64_t look;     // a hash of all that shapes it; 0 for what always moves
        std::int32_t mesh;      // what moved lately is known by its mesh
        std::uint32_t corners;  // what it costs to draw
    };
    enum class Picture {
        None,  // the view itself moves: everything is drawn
        New,   // to be made in this frame
        Kept,
    };

    // Once in each frame, with all that is seen.
    Picture Update(bool isViewChanged, const std::vector<Thing>& things);
    bool IsInPicture(std::uint64_t look) const;

private:
    struct Mover {
        std::int32_t mesh;
        int lastMove;
    };
    bool FindMovers(const std::vector<Thing>& things);
    bool Rests(const Thing& thing) const;

    std::vector<std::uint64_t> looks, looksBefore, picture;  // rising
    std::vector<Mover> movers;
    std::uint64_t pictureCorners = 0;
    std::uint64_t extraCorners = 0;  // of resting things that were drawn because they aren't in the picture
    int frame = 0;
};

}  // namespace Velmora
