#pragma once

namespace Velmora {

// Something that has a level, counted from 1.
class ILevel {
public:
    virtual ~ILevel() = default;
    virtual int Level() const = 0;
};

}  // namespace Velmora
