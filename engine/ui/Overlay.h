#pragma once

#include "engine/ui/Label.h"

/// How a control of the overlay looks. Sizes are screen pixels. A new one is a plain white text at the top left.
struct OverlayStyle {
    float FontSize = 14;
    Color TextColor = Color::White;
    bool Bold = false;
    TextAlignment Alignment = TextAlignment::Left;
    VerticalTextAlignment VerticalAlignment = VerticalTextAlignment::Top;
    Color Background = Color::Clear;

    // The default skin.
    static OverlayStyle ForButton();
    static OverlayStyle ForBox();
    static OverlayStyle ForToggle();
};

/// The developers' controls, in front of everything else. They are no objects: code that has been added here runs once
/// a frame, names each control that it wants, and is told on the spot whether that was pressed.
///
///     Overlay::Add(Callback(this, [this] {
///         if (Overlay::Button({0, 0, 120, 40}, "Close")) _show = false;
///     }));
///
/// Rectangles are screen pixels from the top left. Texts are plain and never wrap. The input switch has no say here,
/// and what is pressed here still reaches the game.
class Overlay {
public:
    /// Until the callback's owner is destroyed; it is left out while that is a component that is not running.
    static void Add(const Callback<void()>& draw);

    static Vector2 Measure(const String& text, const OverlayStyle& style);

    // The rest is for those callbacks alone.

    /// The style's background, and the text on it.
    static void Box(Rect area, const String& text, const OverlayStyle& style = OverlayStyle::ForBox());
    /// True in the frame in which a press on it is let go.
    static bool Button(Rect area, const String& text, const OverlayStyle& style = OverlayStyle::ForButton());
    /// A button that looks pressed while it is on. Gives the new state.
    static bool ToggleButton(Rect area, bool on, const String& text, const OverlayStyle& style);

    /// Up to `EndArea`, rectangles are those of `content`, which scrolls in `area` with both bars. It opens at
    /// `position`, and gives where it has been scrolled to since.
    static Vector2 BeginScrollArea(Rect area, Vector2 position, Rect content, float barWidth, float leastThumbLength);
    /// Up to `EndArea`, the rows below are laid out from the top down.
    static void BeginRowArea(Rect area, const OverlayStyle& style);
    static void EndArea();
    static void BoxRow(const String& text, const OverlayStyle& style = OverlayStyle::ForBox());
    /// A check box before the text. Gives the new state.
    static bool ToggleRow(bool on, const String& text, const OverlayStyle& style = OverlayStyle::ForToggle());

    /// For tests: the texts that the last frame has shown, and where.
    static Map<String, Rect> GetShownTexts();
};
