#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <typeinfo>

namespace Velmora {

// A type known by name and by a number that is valid for one run. Compare by address or by Id.
class Type {
public:
    Type(std::string_view fullName);
    Type(const Type&) = delete;

    std::string_view FullName() const { return fullName; }  // "Velmora::Wallet"
    std::string_view Name() const { return name; }          // "Wallet"
    std::uint32_t Id() const { return id; }                 // from 1 up, in order of first use

private:
    std::string_view fullName;
    std::string_view name;
    std::uint32_t id;
};

namespace Detail {

template <class T>
constexpr std::string_view SpelledName() {
    std::string_view text = __PRETTY_FUNCTION__;  // "... SpelledName() [T = Velmora::Wallet]"
    text.remove_prefix(text.find("T = ") + 4);
    text.remove_suffix(1);
    return text;
}

template <class T>
struct TypeHolder {
    static const Type& Get() {
        static const Type type(SpelledName<T>());
        return type;
    }
};

}  // namespace Detail

template <class T>
const Type& TypeOf() {
    return Detail::TypeHolder<std::remove_cvref_t<T>>::Get();
}

template <class T>
std::string_view TypeName() {
    return TypeOf<T>().Name();
}

// "brightness" for &Lamp::brightness.
template <auto Member>
constexpr std::string_view MemberName() {
    std::string_view text = __PRETTY_FUNCTION__;  // "... MemberName() [Member = &Velmora::Lamp::brightness]"
    text.remove_prefix(text.rfind("::") + 2);
    text.remove_suffix(1);
    return text;
}

// The last part of a qualified name; template arguments stay as they are.
std::string_view ShortTypeName(std::string_view fullName);

// The short name of what an object really is, seen through a base class. For logs and developers: it is slow.
std::string ShortTypeName(const std::type_info& type);
template <class T>
std::string TypeNameOf(const T& object) {
    return ShortTypeName(typeid(object));
}

}  // namespace Velmora
