#pragma once

#include <string>

namespace Velmora {

struct Sprite;

// Something that the player gets at a value of some kind, such as a level.
class ILockableContent {
public:
    virtual ~ILockableContent() = default;
    virtual int ContentUnlockCondition() const = 0;  // the kind; the application numbers them
    virtual int UnlockValue() const = 0;
    virtual std::string Id() const = 0;
};

class ILockableContentMessage {
public:
    virtual ~ILockableContentMessage() = default;
    virtual std::string GetMessage() const = 0;
};

class ILockableContentSprite {
public:
    virtual ~ILockableContentSprite() = default;
    virtual Sprite GetSprite() const = 0;
};

}  // namespace Velmora
