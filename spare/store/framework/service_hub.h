/*
 * Creates services on demand and hands out references to them. The hub's list holds the services,
 * so a reference should not be kept beyond Dispose.
 */
#pragma once

#include <any>
#include <memory>
#include <vector>

#include "engine/base/error.h"
#include "engine/base/type.h"

namespace Velmora {

using ServiceParameters = std::vector<std::any>;

class IFrameworkService {
public:
    virtual ~IFrameworkService() = default;
    virtual void Initialize(const ServiceParameters& parameters) = 0;
    virtual void Dispose() = 0;
};

// One service of each type, from its creation until Dispose.
class ServiceHub {
public:
    // Throws a KeyError when there is one.
    template <class T>
    static T& Create(const ServiceParameters& parameters = {}) {
        if (Find(TypeOf<T>())) throw KeyError("There is a " + std::string(TypeName<T>()) + " already");
        const auto service = std::make_shared<T>();
        // Initialize comes before Add: if it throws, nothing is registered, and a service first
        // requested inside it is listed earlier and so disposed later.
        service->Initialize(parameters);
        Add(TypeOf<T>(), service);
        return *service;
    }
    template <class T>
    static T& GetService(const ServiceParameters& parameters = {}) {
        IFrameworkService* service = Find(TypeOf<T>());
        // An existing service ignores the parameters. The cast holds because Create registers a T
        // under T's own type.
        return service ? static_cast<T&>(*service) : Create<T>(parameters);
    }

    static void Dispose();  // the youngest first
    static void Reset() { Dispose(); }

private:
    static IFrameworkService* Find(const Type& type);
    static void Add(const Type& type, std::shared_ptr<IFrameworkService> service);
};

}  // namespace Velmora
