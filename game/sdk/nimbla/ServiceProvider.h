#pragma once

#include <mutex>

#include "game/sdk/nimbla/InnerTools.h"

namespace Nimbla {

/// The service of a type is the class of its name with "Service" behind it. Not every type has one.
enum class ServiceType {
    App,
    ABTest,
    Account,
    Bulletin,
    CdKey,
    Download,
    Emoticon,
    FriendChain,
    VexaMonitor,
    IM,
    Location,
    MediaUpload,
    Pay,
    Privacy,
    Push,
    Rating,
    ReactNative,
    Replay,
    Report,
    Role,
    Share,
    System,
    Voice = 23,
    Webview,
    Diagnosis,
    Orvik,
    Lumbra,
    Optimization,
    Translate,
    Ad,
    Upgrade,
};

class IService {
public:
    virtual ~IService() = 0;
};

inline IService::~IService() = default;

class IServiceProvider {
public:
    virtual ~IServiceProvider() = default;
    virtual Ref<IService> GetService(ServiceType service) = 0;
};

/// Makes each service when it is first asked for, and keeps it for the run.
class MobileServiceProvider : public Object, public IServiceProvider {
public:
    Ref<IService> GetService(ServiceType service) override;
    Ref<IService> GetService(const String& serviceName);

private:
    std::recursive_mutex _thisLock; // a service may ask for another while it is being made
    Map<String, Ref<IService>> _serviceProviderMap;
};

class ServiceProvider : public Object {
public:
    static Ref<ServiceProvider> Instance();

    Ref<IService> GetService(ServiceType service);

private:
    Ref<IServiceProvider> _serviceProvider = New<MobileServiceProvider>();
};

/// The way to a service: `Nimbla::Pay::Service()`.
template <class Interface, ServiceType Type>
class ServicePoint {
public:
    static Ref<Interface> Service() { return ServiceProvider::Instance()->GetService(Type).template As<Interface>(); }
};

} // namespace Nimbla
