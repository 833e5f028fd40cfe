#pragma once

#include <memory>
#include <tuple>
#include <utility>

namespace Velmora {

// Up to three values that are made at their first use, and a flag that tells their owner that they may have
// changed. The owner looks once a frame, passes the values on and calls Cleanup.
//
//   DirtyContainer<PropertyBlock, KeywordSet> look;
//   look.ContentT1().SetFloat(tint, 0.5f);
//   if (look.ContentIsDirty() && Apply(look.ContentWithoutDirtying())) look.Cleanup();
template <class... Values>
class DirtyContainer {
    template <int index>
    using Value = std::tuple_element_t<index, std::tuple<Values...>>;

public:
    // For writing.
    Value<0>& ContentT1() { return Write<0>(); }
    auto& ContentT2() { return Write<1>(); }
    auto& ContentT3() { return Write<2>(); }
    // For reading.
    Value<0>& ContentWithoutDirtying() { return Read<0>(); }
    auto& Content2WithoutDirtying() { return Read<1>(); }
    auto& Content3WithoutDirtying() { return Read<2>(); }

    bool ContentIsDirty() const { return isDirty; }
    void ForceDirty() { isDirty = true; }
    void Cleanup() { isDirty = false; }
    // Drops the first value; the others are kept for its successor.
    void Dispose() { std::get<0>(values).reset(); }

private:
    template <int index>
    auto& Write() {
        isDirty = true;
        return Read<index>();
    }
    template <int index>
    auto& Read() {
        std::apply([this](auto&... value) { (this->Make(value), ...); }, values);
        return *std::get<index>(values);
    }
    template <class T>
    void Make(std::unique_ptr<T>& value) {
        if (value) return;
        isDirty = true;
        value = std::make_unique<T>();
    }

    std::tuple<std::unique_ptr<Values>...> values;
    bool isDirty = false;
};

}  // namespace Velmora
