/*
 * Checks how addresses are judged, taken apart, resolved and escaped, mostly with inputs that a
 * lenient reader would get wrong.
 */
#include "engine/net/Url.h"

#include <gmock/gmock.h>

TEST(Url, OnlyAbsoluteWebAddressesAreHttp) {
    for (const char* text : {"http://a.test", "HTTPS://a.test:7307/b c?d#e", "http://[::1]/"})
        EXPECT_TRUE(Url::IsHttp(text)) << text;
    for (const char* text : {"", "a.test/b", "/a", "http://", "http:///a/b", "http:/a", "http://a:99999", "ws://a",
                             "file:///a", "javascript:go('http://a')", "http://a b/", "http://a/\r\nb"})
        EXPECT_FALSE(Url::IsHttp(text)) << text;
}

TEST(Url, IsTakenApartWithEscapesKeptAndAdded) {
    const Url url = Url::Parse("WS://[::1]:7331/a b/%2F한?token=x%26 y#top").value();
    EXPECT_EQ(url.host, "[::1]");
    EXPECT_EQ(url.port, 7331);
    // The scheme turns to lower case, %2F stays as it is, the blank becomes %20, 한 becomes its
    // three UTF-8 bytes, and the fragment is dropped.
    EXPECT_EQ(url.ToString(), "ws://[::1]:7331/a%20b/%2F%ED%95%9C?token=x%26%20y");
    EXPECT_EQ(Url::Parse("wss://a.test")->ToString(), "wss://a.test/");
}

TEST(Url, ALinkLeadsOnFromThePageAndNotFromAPlaceInIt) {
    // The fragment must go first, or its slash would count as part of the path.
    EXPECT_EQ(Url::ResolveHttp("http://a.test/b/c#2/3", "e"), "http://a.test/b/e");
}

TEST(Url, AnEscapedValueCannotChangeTheQuery) {
    EXPECT_EQ(Url::Escape("aZ9-._~ +/=&?#%é"), "aZ9-._~%20%2B%2F%3D%26%3F%23%25%C3%A9");
}
