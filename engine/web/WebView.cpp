/*
 * Shows an HTML page by drawing only its visible part into a bitmap. Loads and failures alike end
 * in Show, which swaps the page. Each frame OnFrame hands over a finished download, then
 * FollowPage lays the page out, and Paint redraws when the view differs from the one last drawn.
 * The content object's anchored position holds the scroll offset that painting and clicking both
 * read, and an emptied `_drawn` asks for a new picture.
 */
#include "engine/web/WebView.h"

#include "engine/device/Device.h"
#include "engine/math/Numbers.h"
#include "engine/net/HttpRequest.h"
#include "engine/net/Url.h"
#include "engine/text/Strings.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/ScrollView.h"
#include "engine/web/PageLimits.h"
#include "engine/web/WebPage.h"

using Internal::PageLimits;
using Internal::WebPage;

namespace {

constexpr float LongestSideInPixels = 4096;

} // namespace

void WebView::OnCreate() {
    _content = GameObject::Create("Page");
    _content->SetParent(GetGameObject());
    const Ref<Transform> content = _content->GetTransform();
    content->SetAnchorMin({0, 1});
    content->SetAnchorMax({1, 1});
    content->SetPivot({0, 1});

    const auto scroll = GetGameObject()->AddComponent<ScrollView>();
    scroll->Content = _content;
    scroll->Movement = ScrollMovement::Clamped;
    GetGameObject()->AddComponent<PointerEvents>()->Clicked.Add(this, &WebView::OnClick);
}

void WebView::LoadUrl(const String& url) {
    if (!Url::IsHttp(url)) return ShowFailure();
    // Has to come before the new request is stored, since Show aborts whatever request it finds.
    Show("", nullptr);
    _request = HttpRequest::Get(url);
}

void WebView::LoadHtml(const String& html) {
    Show(html, nullptr);
}

bool WebView::IsLoading() const {
    return _request || (_page && _page->IsLoading());
}

void WebView::Show(const String& html, const String& url) {
    if (_request) std::exchange(_request, nullptr)->Abort();
    _failed = false;
    _page = WebPage::Create(html, url);
    _drawn = {};
    if (_content) _content->GetTransform()->SetAnchoredPosition({});
}

void WebView::ShowFailure() {
    // Ampersands go first: the other way round, the "&lt;" made from "<" would turn into
    // "&amp;lt;".
    const String text = Strings::Replace(Strings::Replace(FailureText, "&", "&amp;"), "<", "&lt;");
    Show(R"(<p style="margin: 3em 1em; text-align: center; color: #777">)" + text + "</p>", nullptr);
    // Set after Show, which clears the flag.
    _failed = true;
}

void WebView::OnFrame() {
    // ShowFailure also drops the request, so the check for a finished one below is then skipped.
    if (_request && _request->GetReceivedBytes() > PageLimits::MostBytes) ShowFailure();
    if (_request && _request->IsDone()) {
        if (_request->GetError().IsEmpty()) Show(_request->GetText(), _request->GetAnswerUrl());
        else ShowFailure();
    }
    try {
        FollowPage();
    } catch (const std::exception&) {
        ShowFailure();
    }
}

void WebView::FollowPage() {
    if (!_page || !_page->Update(GetTransform()->GetSize())) return;
    _content->GetTransform()->SetHeight(_page->GetHeight());
    _drawn = {};
}

void WebView::Paint(Painter& painter) {
    const Rect rect = painter.GetRect();
    if (!_page || rect.IsEmpty() || !std::isnormal(painter.GetPixelsPerUnit())) return;
    // The longer side is capped: 1000 by 2000 units at 3 pixels each gives 4096 / 2000 = 2.048, so
    // a bitmap of 2048 by 4096.
    const float scale = std::min(painter.GetPixelsPerUnit(), LongestSideInPixels / std::max(rect.width, rect.height));
    // The offset snaps to whole pixels, so smaller movements cause no redraw. At scale 2, 10.3
    // becomes 21 / 2 = 10.5.
    const View view = {{0, std::round(GetScrolled() * scale) / scale, rect.width, rect.height}, scale};
    if (std::exchange(_drawn, view) != view) {
        Bitmap& bitmap = _picture->ChangeBitmap();
        bitmap = Bitmap(std::max(1, RoundToInt(rect.width * scale)), std::max(1, RoundToInt(rect.height * scale)),
                        Color::White);
        try {
            _page->Draw(bitmap, view.part);
        } catch (const std::exception&) {
            ShowFailure();
        }
    }
    painter.DrawTexture(_picture, rect);
}

void WebView::OnClick(const PointerEvent& event) {
    const Rect rect = GetTransform()->GetRect();
    const Vector2 point = Canvas::ScreenToLocal(GetGameObject(), event.position);
    // Local y points up and page y down. With a top edge at 300, a click at 100 and 50 scrolled,
    // the page is asked about 300 - 100 + 50 = 250.
    const String link = _page ? _page->FindLink({point.x - rect.x, rect.Max().y - point.y + GetScrolled()}) : nullptr;
    if (link.IsEmpty()) return;
    if (!link.Str().starts_with('#')) return Device::OpenAddress(link);
    if (const auto place = _page->FindPlace(link)) _content->GetTransform()->SetAnchoredPosition({0, *place});
}

float WebView::GetScrolled() const {
    return _content->GetTransform()->GetAnchoredPosition().y;
}
