#include "engine/web/WebView.h"

#include "engine/device/Device.h"
#include "engine/text/Strings.h"
#include "tests/engine/net/Peer.h"
#include "tests/support/Screens.h"
#include "tests/support/StandInServer.h"
#include "tests/support/TempFolder.h"
#include "tests/support/Templates.h"

namespace {

constexpr Color Red = {1, 0, 0}, Blue = {0, 0, 1};

std::string Repeated(std::string_view text, int count) {
    std::string all;
    while (count-- > 0) all += text;
    return all;
}

class WebViews : public testing::Test {
protected:
    void Load(const std::string& file) {
        view->LoadUrl(server.GetUrl() + "/content/" + file);
        WaitForPage();
    }

    void WaitForPage() {
        ASSERT_TRUE(StepWhileWaiting([&] { return !view->IsLoading(); }));
        StepFrames();
    }

    TempFolder served;
    StandInServer server{{"--content", served.GetPath().string()}};
    const Ref<WebView> view =
        Instantiate(TemplateFrom(R"({ "Canvas": {}, "+View": { "size": [600, 400], "WebView": {} } })"))
            ->GetComponentInChildren<WebView>();
};

} // namespace

TEST_F(WebViews, ShowAPageWithItsPicturesScrollItAndOpenItsLinks) {
    Bitmap(100, 50, Red).SavePng(served.GetPath() / "art/red.png");
    served.Write("news/page.html", R"(<body style="margin: 0"><img src="../art/red.png" style="display: block">
        <h1>News 新闻 소식</h1><script>document.write("never")</script><p>A <b>bold</b>, <i>slanted</i> <a href="#">word</a>.
        <ul><li>one<li>two</ul><ol><li>first</ol><table><tr><th>Day<td style="border: 1px solid #888">Gift</table>
        <div style="height: 900px"></div>
        <a href="more.html" style="display: block; height: 100px; background: #00f"></a>)");
    Load("news/page.html");
    const Picture top = TakePicture("web-view");
    EXPECT_EQ(top.BoundsOf(IsColor(Red)), (Rect{-300, 150, 100, 50}));
    EXPECT_EQ(top.Count(IsColor(Blue)), 0);

    TurnWheel("View", -50);
    StepSeconds(1);
    EXPECT_EQ(TakePicture("web-view-end").BoundsOf(IsColor(Blue)), (Rect{-300, -200, 600, 100}));
    TapAt(MiddleOf("View"));
    TapAt(MiddleOf("View") + Vector2{0, -150});
    EXPECT_THAT(Device::TakeRequests().addresses, testing::ElementsAre(server.GetUrl() + "/content/news/more.html"));
}

TEST_F(WebViews, FollowThePageToWhereARedirectHasLed) {
    const ChildServer peer{{"node", PeerScript}};
    Bitmap(100, 50, Red).SavePng(served.GetPath() / "news/red.png");
    served.Write("news/page.html", R"(<body style="margin: 0"><a href="more.html"><img src="red.png"></a>)");
    const std::string folder = server.GetUrl() + "/content/news/";
    view->LoadUrl(peer.GetUrl("/redirect?" + folder + "page.html"));
    WaitForPage();
    EXPECT_EQ(TakePicture("web-view-redirected").Count(IsColor(Red)), 100 * 50);
    TapAt(MiddleOf("View") + Vector2{-250, 175});
    EXPECT_THAT(Device::TakeRequests().addresses, testing::ElementsAre(folder + "more.html"));
}

TEST_F(WebViews, ScrollToThePlacesOnTheirPage) {
    const std::string start = R"(<style>* { margin: 0 } a { display: block; height: 400px } a[name] { display: inline }
        </style><a href='#rules'></a><a></a>)";
    for (const char* place : {"<a name='rules'></a><a", "<p><i><b id='rules'> </b></i></p><a", "<a id='rules'"}) {
        view->LoadHtml(start + place + " href='#' style='background: #00f'></a><a></a>");
        WaitForPage();
        Tap("View");
        StepFrames();
        EXPECT_EQ(TakePicture("web-view-place").Count(IsColor(Blue)), 600 * 400) << place;
        Tap("View");
        StepFrames();
        EXPECT_EQ(TakePicture("web-view-top").Count(IsColor(Blue)), 0) << place;
    }
    EXPECT_THAT(Device::TakeRequests().addresses, testing::ElementsAre());
}

TEST_F(WebViews, FetchAPictureOnceHoweverOftenItIsShown) {
    Bitmap(100, 50, Red).SavePng(served.GetPath() / "red.png");
    served.Write("page.html", R"(<body style="margin: 0"><img src="red.png"><img src="./red.png#2">)");
    Load("page.html");
    EXPECT_EQ(TakePicture("web-view-twice").Count(IsColor(Red)), 2 * 100 * 50);
    EXPECT_EQ(server.GetRequests("/content/red.png").size(), 1u);
}

TEST_F(WebViews, FollowTheRulesOfAStyleSheetThatHoldForTheirSize) {
    view->LoadHtml(R"(<style media="print">div { display: none }</style><style><!-- body { margin: 0 } /* div { */
        @import "more.css"; @font-face { src: url(x) } @keyframes a { from { top: 0 } }
        @media (min-width: 300px) { p, div { background: #f00 } } @media (max-width: 299px) { div { background: #00f } }
        --></style><div style="height: 400px">)");
    WaitForPage();
    EXPECT_EQ(TakePicture("web-view-wide").Count(IsColor(Red)), 600 * 400);
    view->GetTransform()->SetWidth(200);
    WaitForPage();
    EXPECT_EQ(TakePicture("web-view-narrow").Count(IsColor(Blue)), 200 * 400);
}

TEST_F(WebViews, PassOverColorsThatTheyDoNotKnow) {
    view->LoadHtml(R"(<style>:root { --sea: #00f; --main: var(--sea) } .dark { --main: red }
        @media (prefers-color-scheme: dark) { div { background: red !important } }
        body { margin: 0; background: red; color: blue; color: lab(0% 1 2) }
        div { height: 50px; background: #00f; background: lab(0% 1 2) }</style>
        <div>Blue on blue</div><div style='color: transparent; background: #0000ffff none'>x</div>
        <div style='background: linear-gradient(to right, rgb(0 0 255 / 100%), red)'>
        <div style='background: hsla(0, 100%, 50%, 0%)'></div></div><div style='BACKGROUND: var(--main)'>
        <div style='background: red; -webkit-background-clip: text'></div></div>
        <div style='background: var(--none, hsl(240, 100%, 50%))'></div>
        <div style='background: url(data:image/png;base64,AA) center/cover, blue'></div>
        <table bgcolor='0000ff' style='width: 600px; height: 50px'><tr><td></table><div style='background: 0 0'>)");
    WaitForPage();
    EXPECT_EQ(TakePicture("web-view-colors").Count(IsColor(Blue)), 600 * 350);
}

TEST_F(WebViews, HideNoMoreThanABrowserDoes) {
    view->LoadHtml(
        R"(<style>html, body { margin: 0; height: 100%; overflow: hidden } i { display: block; background: #00f }
        </style><div style='display: flex; overflow: hidden'><i style='width: 600px; height: 100px'></i></div>
        <div style='height: 50px; overflow-y: auto'><i style='height: 200px'></i></div>
        <div style='height: 50px'><div style='height: 100%; overflow: hidden'><i style='height: 50px'></i>Cut off</div>
        </div><i style='position: fixed; top: 0; height: 50px'></i><i style='height: 100px'></i>)");
    WaitForPage();
    EXPECT_EQ(TakePicture("web-view-boxes").Count(IsColor(Blue)), 600 * 400);
    TurnWheel("View", -50);
    StepSeconds(1);
    EXPECT_EQ(TakePicture("web-view-boxes-end").Count(IsColor(Blue)), 600 * 400);
}

TEST_F(WebViews, ReachNothingOnTheDevice) {
    Bitmap(100, 50, Red).SavePng(served.GetPath() / "red.png");
    const std::string file = "file://" + (served.GetPath() / "red.png").string();
    view->LoadHtml(fmt::format(R"(<a href="{0}" style="display: block; height: 400px"><img src="{0}"></a>)", file));
    WaitForPage();
    Tap("View");
    EXPECT_EQ(TakePicture("web-view-local").Count(IsColor(Red)), 0);
    EXPECT_THAT(Device::TakeRequests().addresses, testing::ElementsAre());

    view->LoadUrl(file);
    EXPECT_TRUE(view->HasFailed());
}

TEST_F(WebViews, TellOfAPageThatIsMissingHugeOrTangled) {
    served.Write("huge.html", Repeated("word ", 1 << 20));
    served.Write("deep.html", Repeated("<div>", 20000));
    served.Write("tables.html", Repeated("<table><tr><td>x", 30));
    for (const char* file : {"missing.html", "huge.html", "deep.html", "tables.html"}) {
        Load(file);
        EXPECT_TRUE(view->HasFailed()) << file;
    }
    EXPECT_FALSE(TakePicture("web-view-failure").BoundsOf(IsColor({0.47f, 0.47f, 0.47f}, 0.05f)).IsEmpty());

    served.Write("broken.html", "<p><b>\xFF\xFE<<</table><img src><style>p { color: ");
    Load("broken.html");
    EXPECT_FALSE(view->HasFailed());
}

TEST_F(WebViews, AreNeitherEndedNorHeldUpByAPage) {
    std::string manyBold;
    for (int i = 0; i < 3000; ++i) manyBold += fmt::format("<b id={}>", i);
    const std::pair<std::string, bool> pages[] = {
        {"<style>html { display: table-cell }</style>x", true},
        {"<html style='display: table-row !important'>x", true},
        {"<style>" + Repeated("a ", 50000) + "{ top: 0 }</style>x", true},
        {"<style>" + Repeated("@media screen {", 15000) + "</style>x", true},
        {"<ol start=2000000000 style='list-style-type: lower-roman'><li>x</ol>", true},
        {"<table><tr><td COLSPAN = '2000000000'>x<tr><td rowspan='100%'>x<tr><td colspan='-1000000000'>x", true},
        {"<table><tr>" + Repeated("<td>", 4000) + Repeated("<tr>", 4000), false},
        {Repeated("<table width='100%'><tr><td>x", 7), true},
        {"<style>p::before { content: 'x'; --a: var(--b); --b: var(--a); color: var(--a) }</style><p>x", true},
        {"x" + Repeated("\u0301", 100000), true},
        {Repeated("<div style='float: left'>x", 12), true},
        {Repeated("<div style='float: left'>x", 60), false},
        {Repeated("<div style='display: table'>", 20), false},
        {"<style>* { display: table-row }</style>" + Repeated("<i>", 60) + "x", false},
        {"<svg>" + Repeated("<td>", 300), false},
        {Repeated("<div><!--</div>-->", 10000), false},
        {"<p>" + manyBold + "</p>" + Repeated("<p>x", 3000), false}, // each paragraph opens all of them again
        {"<style>x b b b b b b b b b i { top: 0 }</style>" + Repeated("<b>", 60) + "<i>x", false},
    };
    for (const auto& [page, isShown] : pages) {
        view->LoadHtml(page);
        WaitForPage();
        EXPECT_EQ(view->HasFailed(), !isShown) << page.substr(0, 80);
    }
}
