/*
 * Runs the added callbacks once a frame inside a Dear ImGui window that covers the screen, then
 * paints what they left behind. In `OnLateFrame` the controls go to ImGui, which records their
 * shapes, while `Write` stores each text line in `Lines` and leaves a marker with its index among
 * the shapes. `Paint` later goes through the finished draw lists in order, drawing triangles for
 * shapes and engine text for markers. The static methods reach the sheet through `Sheet::Current`
 * and need an open ImGui frame, except `Add`, `Measure` and `GetShownTexts`.
 */
#include "engine/ui/Overlay.h"

#include "engine/device/Input.h"
#include "engine/draw/Display.h"
#include "engine/draw/Painter.h"
#include "engine/object/Log.h"
#include "engine/scene/GameObject.h"
#include "engine/task/Time.h"
#include "engine/ui/Canvas.h"

#include <imgui/imgui.h>

using Internal::Typesetter;

namespace {

constexpr float RowPadding = 4;
constexpr Color PressedTint = {0.6f, 0.6f, 0.6f, 1};

ImVec2 ToIm(Vector2 point) {
    return {point.x, point.y};
}

Vector2 FromIm(ImVec2 point) {
    return {point.x, point.y};
}

/// 0 for left and top, 1 for right and bottom.
float ShareOf(auto alignment) {
    return static_cast<float>(alignment) / 2;
}

Internal::TextBlock Typeset(const String& text, float size, bool bold) {
    Typesetter setter;
    setter.face.Bold = bold;
    return setter.Set(Internal::StyledText::Plain(text, std::max(size, Internal::StyledText::SmallestSize)));
}

/// Dear ImGui places the controls, follows the pointer and makes the shapes. The texts only hold their places in its
/// lists and are set by the engine, which has every size and script.
class Sheet final : public Graphic {
public:
    // Holds copies of the text and the style, since painting comes after the callback has
    // returned.
    struct Line {
        String text;
        Rect area; // on the screen, one line high
        OverlayStyle style;
    };

    List<Callback<void()>> Layers;
    std::vector<Line> Lines;
    // A stack whose last entry is the screen position of the innermost area's zero point. Entries
    // are absolute, so nested areas need no summing up.
    std::vector<Vector2> Origins; // of the open areas

    // Weak, so it does not keep the sheet alive; `Add` makes a new one if the old one is gone.
    static inline Weak<Sheet> Current;

    Sheet() : _context(ImGui::CreateContext()) {
        TakesTouches = false;
        ImGui::SetCurrentContext(_context);
        ImGui::GetIO().IniFilename = nullptr;
        // ImGui cannot start a frame without a built font atlas, even though its glyphs are not
        // drawn here.
        ImGui::GetIO().Fonts->Build();

        ImGuiStyle& style = ImGui::GetStyle();
        // Shapes are painted without a texture, so lines must not take their smooth edges from
        // one.
        style.AntiAliasedLinesUseTex = false;
        style.WindowPadding = {};
        style.WindowBorderSize = 0;
    }
    ~Sheet() override { ImGui::DestroyContext(_context); }

protected:
    void OnLateFrame() override {
        ImGui::SetCurrentContext(_context);
        // Has to come before `NewFrame`, which works out hovering and presses from these values.
        TakeInput();
        ImGui::NewFrame();
        ImGui::SetNextWindowPos({});
        ImGui::SetNextWindowSize(ImGui::GetIO().DisplaySize);
        ImGui::Begin("Overlay", nullptr,
                     ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoBackground | ImGuiWindowFlags_NoMove |
                         ImGuiWindowFlags_NoScrollWithMouse);

        // Cleared only now, not after painting, because the markers in the last draw lists point
        // into it until a new frame replaces them.
        Lines.clear();
        Layers.RemoveAll([](const Callback<void()>& layer) { return !layer; });
        for (const Callback<void()>& layer : Layers) {
            // Only components can be paused this way; a callback with any other owner runs in
            // every frame.
            if (const auto owner = layer.GetOwner().As<Component>(); owner && !owner->IsRunning()) continue;
            // An area left open, by an early return for instance, is closed before the next layer
            // runs. Otherwise its origin would shift that layer's controls, and ImGui's begin and
            // end calls would not pair up.
            Guarded(layer);
            while (!Origins.empty()) Overlay::EndArea();
        }

        ImGui::End();
        ImGui::Render();
    }

    void Paint(Painter& painter) override {
        ImGui::SetCurrentContext(_context);
        const ImDrawData* frame = ImGui::GetDrawData();
        // There is no draw data until the first frame has been rendered.
        if (!frame) return;

        // Last paint's meshes step back one generation. `PaintLine` fetches those still in use,
        // and the rest go at the next paint, so the cache holds no more than two paints' worth.
        _earlierMeshes = std::exchange(_meshes, {});
        for (const ImDrawList* list : std::span(frame->CmdLists, frame->CmdListsCount)) {
            for (const ImDrawCmd& command : list->CmdBuffer) {
                const ImVec4 clip = command.ClipRect;
                // The clip applies to this command alone, so it is set on a copy of the painter.
                Painter clipped = painter;
                clipped.ClipTo(Rect::Between(ToLocal(painter, {clip.x, clip.y}), ToLocal(painter, {clip.z, clip.w})));
                // A callback marks a text line and its data is the index in `Lines`. It is never
                // called. Keeping to the order of the commands lets later shapes cover earlier
                // texts.
                if (command.UserCallback) PaintLine(clipped, Lines[reinterpret_cast<size_t>(command.UserCallbackData)]);
                else PaintShapes(clipped, *list, command);
            }
        }
    }

private:
    struct SetLine {
        float width;
        Internal::TextMesh mesh;
    };
    using Meshes = std::map<std::tuple<String, float, bool, float>, SetLine>;

    static void TakeInput() {
        ImGuiIO& io = ImGui::GetIO();
        io.DisplaySize = ToIm(Display::GetSize());
        // ImGui wants time to move forward, so a frame of no length is given a tiny one.
        io.DeltaTime = std::max(Time::GetDelta(Clock::Real), 0.0001f);
        // The pointer counts from the bottom and ImGui from the top: 100 up on a screen 720 high
        // becomes 620.
        io.MousePos = {Input::GetPointerPosition().x, io.DisplaySize.y - Input::GetPointerPosition().y};
        // A press that starts and ends within one frame may no longer be held, but still has to
        // reach the controls.
        io.MouseDown[0] = Input::IsPointerHeld() || Input::PointerWentDown();
        for (const InputEvent& event : Input::ViewEvents())
            if (event.kind == InputEvent::Kind::Wheel) io.MouseWheel += event.wheel.y;
    }

    static Vector2 ToLocal(const Painter& painter, Vector2 pixel) {
        // Turns pixels from the top left into the painter's units from the bottom left. At 2
        // pixels per unit on a screen 720 high, pixel (100, 20) lies (50, 350) from the
        // rectangle's minimum.
        return painter.GetRect().Min() + Vector2{pixel.x, Display::GetSize().y - pixel.y} / painter.GetPixelsPerUnit();
    }

    static void PaintShapes(Painter& painter, const ImDrawList& list, const ImDrawCmd& command) {
        std::vector<Vertex> vertices;
        std::vector<int> indices;
        // Each index gets a vertex of its own instead of sharing, so the new indices simply count
        // up and no vertices of other commands come along. Both offsets are needed, as commands
        // share the list's buffers.
        for (const ImDrawIdx index : std::span(list.IdxBuffer.Data + command.IdxOffset, command.ElemCount)) {
            const ImDrawVert& corner = list.VtxBuffer[command.VtxOffset + index];
            const ImVec4 color = ImGui::ColorConvertU32ToFloat4(corner.col);
            indices.push_back(vertices.size());
            vertices.push_back({ToLocal(painter, FromIm(corner.pos)), {}, {color.x, color.y, color.z, color.w}});
        }
        painter.DrawTriangles(nullptr, vertices, indices);
    }

    void PaintLine(Painter& painter, const Line& line) {
        const float scale = painter.GetPixelsPerUnit();
        // Holds what shapes the mesh. Colour and alignment are applied when painting, so changing
        // them costs no new typesetting.
        const Meshes::key_type key = {line.text, line.style.FontSize, line.style.Bold, scale};
        // Moves the mesh over without a copy. If the key is not there, `extract` gives an empty
        // handle and `insert` does nothing, which also covers a text that appears twice in one
        // paint.
        _meshes.insert(_earlierMeshes.extract(key));
        if (!_meshes.contains(key)) {
            // Font sizes are pixels while text is set in units: at a scale of 2, size 14 is set as
            // 7, and the block's width is doubled again for the alignment below.
            const Internal::TextBlock block = Typeset(line.text, line.style.FontSize / scale, line.style.Bold);
            const Internal::TextMesh::SpanLook plain[1] = {};
            _meshes.emplace(key, SetLine{block.size.x * scale, {block, plain, scale}});
        }

        const SetLine& set = _meshes.at(key);
        // A text 60 wide, centred in an area of 120, starts 30 from its left edge.
        const float left = line.area.x + (line.area.width - set.width) * ShareOf(line.style.Alignment);
        set.mesh.Paint(painter, ToLocal(painter, {left, line.area.y}), line.style.TextColor);
    }

    ImGuiContext* _context;
    Meshes _meshes;
    Meshes _earlierMeshes;
};

Rect OnScreen(Rect area) {
    const std::vector<Vector2>& origins = Sheet::Current.Lock()->Origins;
    const Vector2 corner = area.Min() + (origins.empty() ? Vector2() : origins.back());
    return {corner.x, corner.y, area.width, area.height};
}

void Fill(Rect screenArea, Color color) {
    ImGui::GetWindowDrawList()->AddRectFilled(ToIm(screenArea.Min()), ToIm(screenArea.Max()),
                                              ImGui::ColorConvertFloat4ToU32({color.r, color.g, color.b, color.a}), 3);
}

/// Only the lines in view cost anything, so a whole log may be written.
void Write(Rect screenArea, std::string_view text, const OverlayStyle& style) {
    ImDrawList& list = *ImGui::GetWindowDrawList();
    std::vector<Sheet::Line>& lines = Sheet::Current.Lock()->Lines;
    const float step = style.FontSize * Typesetter::LineHeight;
    // Counts every line, seen or not, so that the alignment does not depend on what is clipped.
    const float height = step * static_cast<float>(std::ranges::count(text, '\n') + 1);

    float top = screenArea.y + (screenArea.height - height) * ShareOf(style.VerticalAlignment);
    // Lines above the view are only stepped over, and the first one below it ends the loop. An
    // empty line takes up its height but adds no entry, so "a\n\nb" makes two entries, two steps
    // apart.
    for (size_t start = 0; start < text.size() && top < list.GetClipRectMax().y; top += step) {
        const size_t end = std::min(text.find('\n', start), text.size());
        if (end > start && top + step > list.GetClipRectMin().y) {
            // The size is the index that the line pushed next will have, so these two statements
            // must keep their order.
            list.AddCallback([](const ImDrawList*, const ImDrawCmd*) {}, reinterpret_cast<void*>(lines.size()));
            lines.push_back({text.substr(start, end - start), {screenArea.x, top, screenArea.width, step}, style});
        }
        start = end + 1;
    }
}

/// Controls are told apart by their places, since their texts may change or be empty.
std::string IdOf(Rect area) {
    // ImGui does not show what follows "##". Since the place is the identity, two controls in one
    // area must not share a corner.
    return fmt::format("##{},{}", area.x, area.y);
}

// Leaves the origin to the caller, who has to push one straight after, because `EndArea` pops one
// for every area.
void BeginArea(Rect area, ImGuiWindowFlags flags) {
    ImGui::SetCursorScreenPos(ToIm(OnScreen(area).Min()));
    ImGui::BeginChild(IdOf(area).c_str(), ToIm(area.Size()), false, flags);
}

// Only reads the cursor. The caller must submit an item of this size, or the next row would land
// on the same spot.
Rect NextRow(const OverlayStyle& style) {
    const ImVec2 corner = ImGui::GetCursorScreenPos();
    return {corner.x, corner.y, ImGui::GetContentRegionAvail().x,
            style.FontSize * Typesetter::LineHeight + 2 * RowPadding};
}

} // namespace

OverlayStyle OverlayStyle::ForButton() {
    return {.Alignment = TextAlignment::Center,
            .VerticalAlignment = VerticalTextAlignment::Middle,
            .Background = {0.2f, 0.22f, 0.3f, 0.9f}};
}

OverlayStyle OverlayStyle::ForBox() {
    return {.Alignment = TextAlignment::Center, .Background = Color::Black.WithAlpha(0.4f)};
}

OverlayStyle OverlayStyle::ForToggle() {
    return {.VerticalAlignment = VerticalTextAlignment::Middle};
}

void Overlay::Add(const Callback<void()>& draw) {
    // The first call builds the host object. It outlasts scene changes, and the highest sorting
    // order puts its canvas in front.
    if (!Sheet::Current) {
        const Ref<GameObject> object = GameObject::Create("Overlay");
        object->SetLifetime(Lifetime::WholeRun);
        object->AddComponent<Canvas>()->SortingOrder = std::numeric_limits<int>::max();
        Sheet::Current = object->AddComponent<Sheet>();
    }
    Sheet::Current.Lock()->Layers.Add(draw);
}

Vector2 Overlay::Measure(const String& text, const OverlayStyle& style) {
    // Needs neither the sheet nor a frame. Sizes go in as pixels, so the result is in pixels too.
    return Typeset(text, style.FontSize, style.Bold).size;
}

void Overlay::Box(Rect area, const String& text, const OverlayStyle& style) {
    Fill(OnScreen(area), style.Background);
    Write(OnScreen(area), text, style);
}

bool Overlay::Button(Rect area, const String& text, const OverlayStyle& style) {
    // ImGui does not accept a button without a size.
    if (area.IsEmpty()) return false;
    ImGui::SetCursorScreenPos(ToIm(OnScreen(area).Min()));
    // The name comes from the rectangle before it is shifted to the screen, so a button keeps its
    // identity while its area scrolls.
    const bool pressed = ImGui::InvisibleButton(IdOf(area).c_str(), ToIm(area.Size()));

    // The face is a pixel smaller on each side, which keeps neighbours visibly apart, while the
    // whole area takes the press.
    const Rect face = Insets{1, 1, 1, 1}.Shrink(OnScreen(area));
    // `IsItemActive` speaks of the last item submitted, so no other item may come between it and
    // the button.
    Fill(face, style.Background * (ImGui::IsItemActive() ? PressedTint : Color::White));
    Write(face, text, style);
    return pressed;
}

bool Overlay::ToggleButton(Rect area, bool on, const String& text, const OverlayStyle& style) {
    OverlayStyle look = style;
    if (on) look.Background = look.Background * PressedTint;
    // A press flips the state: pressed while on gives false, pressed while off gives true, and
    // without a press it stays as it was.
    return Button(area, text, look) != on;
}

Vector2 Overlay::BeginScrollArea(Rect area, Vector2 position, Rect content, float barWidth, float leastThumbLength) {
    // Style and content size are read when the child window begins, so they are set before
    // `BeginArea`, and the two style values can be taken back right after it.
    ImGui::PushStyleVar(ImGuiStyleVar_ScrollbarSize, barWidth);
    ImGui::PushStyleVar(ImGuiStyleVar_GrabMinSize, leastThumbLength);
    ImGui::SetNextWindowContentSize(ToIm(content.Size()));
    BeginArea(area, ImGuiWindowFlags_AlwaysHorizontalScrollbar | ImGuiWindowFlags_AlwaysVerticalScrollbar);
    ImGui::PopStyleVar(2);
    // Inside the child the cursor already includes the scrolling. With the area at (20, 30),
    // content from (100, 0) and 40 scrolled down, the cursor is (20, -10) and the origin (-80,
    // -10), so a control at (100, 50) appears at (20, 40).
    Sheet::Current.Lock()->Origins.push_back(FromIm(ImGui::GetCursorScreenPos()) - content.Min());

    // `position` counts only in the frame in which the area appears; from then on ImGui keeps the
    // scrolling. The values set below show up in the getters a frame later, so the wish itself is
    // returned for now.
    if (!ImGui::IsWindowAppearing()) return {ImGui::GetScrollX(), ImGui::GetScrollY()};
    ImGui::SetScrollX(position.x);
    ImGui::SetScrollY(position.y);
    return position;
}

void Overlay::BeginRowArea(Rect area, const OverlayStyle& style) {
    // Drawn before the child begins, so the background belongs to the outer window and stays put
    // when the rows scroll.
    Fill(OnScreen(area), style.Background);
    BeginArea(area, ImGuiWindowFlags_None);
    Sheet::Current.Lock()->Origins.push_back(FromIm(ImGui::GetCursorScreenPos()));
}

void Overlay::EndArea() {
    // Needs an open area, so each call must match one begin call.
    Sheet::Current.Lock()->Origins.pop_back();
    ImGui::EndChild();
}

void Overlay::BoxRow(const String& text, const OverlayStyle& style) {
    const Rect row = NextRow(style);
    // Takes up the row's space, which moves the cursor on to the next one.
    ImGui::Dummy(ToIm(row.Size()));
    Fill(row, style.Background);
    Write(row, text, style);
}

bool Overlay::ToggleRow(bool on, const String& text, const OverlayStyle& style) {
    const Rect row = NextRow(style);
    // The whole row takes the press, not just the box. An area without width still gives ImGui the
    // 1 pixel that it needs.
    if (ImGui::InvisibleButton(IdOf(row).c_str(), {std::max(row.width, 1.0f), row.height})) on = !on;

    const Insets padding = {RowPadding, RowPadding, RowPadding, RowPadding};
    // The box is a square at the row's left end, and the mark is inset once more: a row 30 high
    // has a box of 22 and a mark of 14. The text starts after the full 30.
    const Rect box = padding.Shrink({row.x, row.y, row.height, row.height});
    Fill(box, OverlayStyle::ForButton().Background);
    if (on) Fill(padding.Shrink(box), style.TextColor);
    Write(Insets{.left = row.height}.Shrink(row), text, style);
    return on;
}

// Empty until something has been added. Texts of several lines come apart into one entry per line,
// those out of view are missing, and a line shown twice has a single entry.
Map<String, Rect> Overlay::GetShownTexts() {
    Map<String, Rect> texts;
    if (const Ref<Sheet> sheet = Sheet::Current.Lock())
        for (const Sheet::Line& line : sheet->Lines) texts.Set(line.text, line.area);
    return texts;
}
