#include "game/sdk/nimbla/ServiceProvider.h"

#include "engine/object/Enum.h"
#include "engine/object/RunInstance.h"
#include "engine/types/Types.h"

namespace Nimbla {

Ref<IService> MobileServiceProvider::GetService(ServiceType service) {
    return GetService(EnumName(service));
}

Ref<IService> MobileServiceProvider::GetService(const String& serviceName) {
    const std::scoped_lock lock(_thisLock);
    if (const Ref<IService> known = _serviceProviderMap.Get(serviceName)) return known;
    const TypeInfo* type = Types::Find("Nimbla." + serviceName + "Service");
    if (!type || type->IsInterface() || !type->IsA(TypeOf<IService>())) return nullptr;
    const auto service = type->Create().AsObject().As<IService>();
    _serviceProviderMap.Set(serviceName, service);
    return service;
}

Ref<ServiceProvider> ServiceProvider::Instance() {
    return RunInstance<ServiceProvider>();
}

Ref<IService> ServiceProvider::GetService(ServiceType service) {
    return _serviceProvider ? _serviceProvider->GetService(service) : nullptr;
}

} // namespace Nimbla
