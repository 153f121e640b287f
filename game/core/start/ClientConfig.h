#pragma once

#include "engine/object/Any.h"
#include "engine/task/Task.h"

/// The configuration that a build is shipped with, "conf/cliconf.json". A key that the file leaves out is none.
class ClientConfig : public Object {
public:
    String ClientId;
    String Deploy;      // names the deployment in the addresses of the content server
    String Disable;     // exactly "true" switches patching off
    String CDNHostList; // separated by commas
    String CDNPathPrefixConfig;
    String CDNPathPrefixPatch;
    String Lang;   // for the publisher's services
    String Region; // likewise
    String Server; // a name in the server list
    String NimblaFlag;
    String CodeVer;
    String LuaVer;
    String ResVer;

    /// None until the configuration has been read.
    static Ref<ClientConfig> Instance();

    /// Reads the configuration. If it cannot, it shows the error dialog and never ends.
    static Task CRStartupPass1();

    static bool IsRunAndroid();
    static bool IsRunIPhone();
    static bool IsRunMobile();

    String ToString() const override;

    // Probes: a tester sees by them whether a downloaded patch has taken hold.
    String GetTextObj() const;
    static String GetTextClz();
    static String GetTime();
    void LogObj(const String& s) const;
    static void LogClz(const String& s);

private:
    String mname = "myname";
};
