/*
 * Checks what the device tells about itself and which addresses it agrees to open, where opened
 * addresses are collected as requests that the test takes out again.
 */
#include <gmock/gmock.h>

#include "engine/device/Device.h"
#include "engine/files/Folders.h"
#include "tests/support/LogWatch.h"

using testing::Contains;
using testing::ElementsAre;
using testing::MatchesRegex;

TEST(Device, ItsFactsFitIntoTheHeaderOfARequest) {
    // Each fact must be non-empty and free of control characters and double quotes, which would
    // break a quoted header value.
    for (const String& fact :
         {Device::GetName(), Device::GetModel(), Device::GetOperatingSystem(), Device::GetProcessor()})
        EXPECT_THAT(fact.Str(), MatchesRegex("[^[:cntrl:]\"]+"));
    EXPECT_THAT(Device::GetUniqueId().Str(), MatchesRegex("[0-9a-f]{32}"));
    EXPECT_THAT(Device::GetSecret().Str(), MatchesRegex("[0-9a-f]{32}"));
    EXPECT_NE(Device::GetSecret(), Device::GetUniqueId());
    EXPECT_THAT(Device::GetIPv4Addresses(), Contains("127.0.0.1"));
}

TEST(Device, IsAnotherForThePlayerOfAnotherFolder) {
    const String id = Device::GetUniqueId();
    EXPECT_EQ(Device::GetUniqueId(), id);
    // The id depends on the user folder and follows a change at once, so it may not be kept from
    // the first call.
    Folders::SetUser(Folders::GetUser() + "-2");
    EXPECT_NE(Device::GetUniqueId(), id);
}

TEST(Device, OpensOnlyWebAddresses) {
    for (const char* address : {"file:///etc/passwd", "--help", "httpx://a", "http://", "https://a\n--b", ""}) {
        ExpectError("no web address");
        Device::OpenAddress(address);
    }
    // The scheme is matched regardless of case, and the address is passed on letter by letter,
    // shell characters included.
    Device::OpenAddress("HTTPS://example.org/?a=$(b)");
    EXPECT_THAT(Device::TakeRequests().addresses, ElementsAre("HTTPS://example.org/?a=$(b)"));
    EXPECT_TRUE(Device::TakeRequests().addresses.IsEmpty());
}
