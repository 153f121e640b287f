/*
 * Keeps texts with a chosen index, and builds the open list anew from game objects at each
 * opening. `Open` puts up an overlay canvas with a button that fills it, and on top the list with
 * a row for each option; a tap on the one or the other goes through `Close`, which destroys the
 * whole overlay. `_overlay` alone tells whether the list is open. Changes of the options or the
 * index end in `ShowCaption`, and only `SetIndex` raises the event.
 */
#include "engine/ui/Dropdown.h"

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/SizeFitter.h"

namespace {

constexpr int AboveEverything = 1'000'000;
constexpr Color UnchosenShade = {0.8f, 0.8f, 0.8f, 1};
constexpr Insets TextMargin = {12, 0, 12, 0};

// Goes by way of the screen, since the object may lie in another canvas with another scale or
// camera.
Rect RectOnCanvas(const Ref<GameObject>& object, const Canvas& canvas) {
    const auto corner = [&](Vector2 local) { return canvas.ScreenToCanvas(Canvas::LocalToScreen(object, local)); };
    const Rect rect = object->GetTransform()->GetRect();
    return Rect::Between(corner(rect.Min()), corner(rect.Max()));
}

/// Below the box if there is room, else above it; on the screen in any case.
Vector2 CornerOfList(Vector2 size, Rect box, Rect screen) {
    // With y up, a box at y -300 on a screen that starts at -360 has no room for a list 160 high,
    // as -460 is too low, so the list stands on the box's top edge.
    const float y = box.y - size.y >= screen.y ? box.y - size.y : box.Max().y;
    // The lower bound is applied last, so a list larger than the screen keeps its left and bottom
    // edges in view.
    return {std::max(screen.x, std::min(box.x, screen.Max().x - size.x)),
            std::max(screen.y, std::min(y, screen.Max().y - size.y))};
}

Ref<GameObject> AddScrolledColumn(const Ref<GameObject>& list) {
    const Ref<GameObject> content = GameObject::Create("Content", list);
    // With the pivot at the top, the fitted height grows downwards from the first row.
    content->GetTransform()->SetPivot({0, 1});
    content->GetTransform()->Stretch();
    content->AddComponent<VerticalLayout>();
    content->AddComponent<SizeFitter>()->FitsHeight = true;

    list->AddComponent<Mask>();
    const Ref<ScrollView> view = list->AddComponent<ScrollView>();
    view->Content = content;
    view->Movement = ScrollMovement::Clamped;
    return content;
}

void AddFace(const Ref<GameObject>& row, const Ref<Image>& model, Color shade) {
    const Ref<Image> face = row->AddComponent<Image>();
    face->Solid = true;
    face->Sprite = model ? model->Sprite : nullptr;
    face->SetColor((model ? model->GetColor() : Color::White) * shade);
}

void AddText(const Ref<GameObject>& row, const Ref<Label>& model, const String& text) {
    const Ref<Label> label = GameObject::Create("Text", row)->AddComponent<Label>();
    label->GetTransform()->Stretch(TextMargin);
    label->SetText(text);
    label->SetWrapping(false);
    label->SetOverflow(TextOverflow::Shrink);
    label->SetColor(model ? model->GetColor() : Color::Black);
    // Without a caption the label's own font, size and alignment stay.
    if (!model) return;
    label->SetFont(model->GetFont());
    label->SetFontSize(model->GetFontSize());
    label->SetAlignment(model->GetAlignment());
}

} // namespace

void Dropdown::SetOptions(const List<String>& options) {
    _options = {};
    // Must come before `AddOptions`, which shows the text at this index.
    _index = 0;
    AddOptions(options);
}

void Dropdown::AddOptions(const List<String>& options) {
    // The rows of an open list were made from the old options.
    Close();
    _options.AddRange(options);
    ShowCaption();
}

void Dropdown::SetIndex(int index) {
    const int before = _index;
    // Compared after the clamping: with three options and index 2, setting 9 gives 2 again and
    // reports nothing.
    SetIndexSilently(index);
    if (_index != before) Report(Changed, _index);
}

void Dropdown::SetIndexSilently(int index) {
    // Without options the upper bound is -1, so the outer `max` has to have the last word to give
    // 0.
    _index = std::max(0, std::min(index, _options.Count() - 1));
    ShowCaption();
}

String Dropdown::GetChosenText() const {
    return _options.IsEmpty() ? "" : _options[_index];
}

void Dropdown::OnPointerClick(const PointerEvent&) {
    // Clicks arrive even while the control is not interactable, hence the check here.
    if (IsUsable() && !IsOpen() && !_options.IsEmpty()) Open();
}

void Dropdown::OnDisable() {
    Control::OnDisable();
    // The overlay is not below the dropdown in the tree, so it would stay on the screen by itself.
    Close();
}

void Dropdown::ShowCaption() {
    if (Caption) Caption->SetText(GetChosenText());
}

void Dropdown::Open() {
    _overlay = GameObject::Create("DropdownOverlay");
    _overlay->AddComponent<Canvas>()->SortingOrder = AboveEverything;

    // Made before the list, so it is drawn behind it and gets only the taps that miss the list.
    const Ref<GameObject> outside = GameObject::Create("Outside", _overlay);
    outside->GetTransform()->Stretch();
    outside->AddComponent<Graphic>();
    outside->AddComponent<Button>()->Clicked.Add(this, &Dropdown::Close);

    const int rowsShown = std::max(1, std::min(VisibleRows, _options.Count()));
    const Ref<GameObject> list = AddList(rowsShown);
    const Ref<GameObject> content = AddScrolledColumn(list);
    for (int index = 0; index < _options.Count(); ++index) AddRow(content, index);

    // At least 1, as it is a divisor below. Of 20 options with 8 shown, 12 are hidden; index 10
    // gives 1 - (10 - 4) / 12 = 0.5, which brings the chosen row near the middle.
    const int rowsHidden = std::max(1, _options.Count() - rowsShown);
    list->GetComponent<ScrollView>()->SetVerticalPosition(1 - static_cast<float>(_index - rowsShown / 2) / rowsHidden);
}

void Dropdown::Close() {
    if (!IsOpen()) return;
    // Cleared first, so `IsOpen` is already false while the overlay goes.
    const Ref<GameObject> overlay = std::exchange(_overlay, nullptr);
    overlay->SetActive(false); // it takes no further tap of this frame
    overlay->Destroy();
}

Ref<GameObject> Dropdown::AddList(int rowsShown) const {
    const Rect box = RectOnCanvas(GetGameObject(), *_overlay->GetComponent<Canvas>());
    const Vector2 ownSize = GetTransform()->GetSize();
    const Vector2 rows = {1, static_cast<float>(rowsShown)};
    // The list is built in the dropdown's own units and scaled as a whole, so font sizes and
    // margins fit too. A box 40 high that measures 60 on the overlay gives 1.5.
    const float scale = ownSize.y > 0 ? box.height / ownSize.y : 1;

    const Ref<GameObject> list = GameObject::Create("List", _overlay);
    Transform& transform = *list->GetTransform();
    transform.SetPivot({0, 0});
    transform.SetSize(ownSize * rows);
    transform.SetLocalScale({scale, scale, 1});
    transform.SetAnchoredPosition(CornerOfList(box.Size() * rows, box, _overlay->GetTransform()->GetRect()));
    return list;
}

void Dropdown::AddRow(const Ref<GameObject>& content, int index) {
    const Ref<GameObject> row = GameObject::Create(fmt::format("Option_{}", index), content);
    row->GetTransform()->SetSize(GetTransform()->GetSize());
    AddFace(row, GetComponent<Image>(), index == _index ? Color::White : UnchosenShade);
    AddText(row, Caption, _options[index]);
    // Closes before it sets the index, so handlers of `Changed` find the list closed.
    row->AddComponent<Button>()->Clicked.Add(this, [this, index] {
        Close();
        SetIndex(index);
    });
}
