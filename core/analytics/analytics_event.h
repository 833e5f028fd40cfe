#pragma once

#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "core/ids/unique_id.h"
#include "core/log/error_code.h"

namespace Velmora {

// What a purchase gave or cost: things of the game, or real money in its smallest unit.
struct AnalyticsProduct {
    struct Item {
        std::string name;
        std::string type;
        std::int64_t amount;
    };
    std::vector<Item> items;
    std::string currency;
    std::int64_t currencyAmount = 0;
};

// One named parameter of an event; the value may be absent.
struct AnalyticsData {
    using Content = std::variant<std::monostate, std::int32_t, std::uint64_t, float, double, bool,
                                 std::string, UniqueId, std::shared_ptr<const AnalyticsProduct>>;

    AnalyticsData(std::string key, Content value = {}) : key(std::move(key)), value(std::move(value)) {}
    AnalyticsData(const char* key) : key(key) {}

    const std::string& Key() const { return key; }
    const Content& Value() const { return value; }
    void SetValue(Content newValue) { value = std::move(newValue); }
    std::string ValueText() const;  // for logs

private:
    std::string key;
    Content value;
};

// Something worth reporting. It is complete when it is sent and doesn't change any more.
struct IAnalyticsEvent {
    virtual ~IAnalyticsEvent() = default;
    virtual std::string Name() const = 0;
    virtual const std::vector<AnalyticsData>& Data() const = 0;
    virtual bool DispatchImmediately() const { return false; }
};

// An event whose data is known when it is made. Each kind of event is a class of its own:
//
//   struct AnalyticsGiftClaimed : AnalyticsEvent {
//       AnalyticsGiftClaimed(std::string gift, int amount)
//           : AnalyticsEvent("giftClaimed", {{"giftId", std::move(gift)}, {"giftAmount", amount}}) {}
//   };
class AnalyticsEvent : public IAnalyticsEvent {
public:
    std::string Name() const override { return name; }
    const std::vector<AnalyticsData>& Data() const override { return data; }

protected:
    AnalyticsEvent(std::string name, std::vector<AnalyticsData> data)
        : name(std::move(name)), data(std::move(data)) {}

private:
    const std::string name;
    const std::vector<AnalyticsData> data;
};

// An error that players run into.
struct AnalyticsGameError : AnalyticsEvent {
    AnalyticsGameError(ErrorCode code, std::string details);
};

}  // namespace Velmora
