#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/PointerHandler.h"

class HttpRequest;

namespace Internal {
class WebPage;
}

/// A page of HTML and CSS that fills the object's rectangle and scrolls in it; a unit is one of the page's pixels.
/// It runs no scripts, fetches pictures only over http and https, and hands links to other pages to the device's
/// browser.
class WebView : public Graphic {
public:
    /// Stands in the place of a page that is missing, too large or too tangled to be shown.
    String FailureText = "This page cannot be shown.";

    /// From an http or https address. The view is blank until the page has come.
    void LoadUrl(const String& url);

    /// Without an address of its own, so only absolute links and pictures work.
    void LoadHtml(const String& html);

    /// Until the page and its pictures are there or have failed.
    bool IsLoading() const;
    bool HasFailed() const { return _failed; }

protected:
    void OnCreate() override;
    void OnFrame() override;
    void Paint(Painter& painter) override;

private:
    /// All that the drawn picture depends on, but the page.
    struct View {
        Rect part;
        float pixelsPerUnit = 0;

        bool operator==(const View&) const = default;
    };

    void Show(const String& html, const String& url);
    void ShowFailure();
    void FollowPage();
    void OnClick(const PointerEvent& event);
    float GetScrolled() const;

    Ref<HttpRequest> _request;
    std::shared_ptr<Internal::WebPage> _page;
    bool _failed = false;

    Ref<GameObject> _content; // as high as the page, for the scroll view to move
    Ref<Texture> _picture = New<Texture>(Bitmap(1, 1));
    View _drawn;
};
