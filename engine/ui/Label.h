#pragma once

#include <set>

#include "engine/text/TextMesh.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/IMeasurable.h"

enum class TextAlignment { Left, Center, Right };
enum class VerticalTextAlignment { Top, Middle, Bottom };

/// What becomes of a text that is too large for its rectangle.
enum class TextOverflow {
    RunOver,
    Ellipsis,
    Shrink, // down to the least font size, and then as `Ellipsis`
};

/// A text in the object's rectangle, shown exactly as it is written. Along an axis on which the rectangle has no
/// size, the text takes the room that it needs. Nothing is worked out until the label is measured or drawn.
class Label : public Graphic, public IMeasurable {
public:
    /// None shows, and reads back, as empty.
    String GetText() const { return _text; }
    void SetText(const String& text);

    /// None at first, which stands for the default font. Setting none is ignored.
    Ref<Font> GetFont() const { return _font; }
    void SetFont(const Ref<Font>& font);

    /// In interface units, from 1 to 500. A line is a quarter higher.
    float GetFontSize() const { return _fontSize; }
    void SetFontSize(float size);

    bool IsBold() const { return _bold; }
    void SetBold(bool bold);

    TextAlignment GetAlignment() const { return _alignment; }
    void SetAlignment(TextAlignment alignment);
    VerticalTextAlignment GetVerticalAlignment() const { return _verticalAlignment; }
    void SetVerticalAlignment(VerticalTextAlignment alignment) { _verticalAlignment = alignment; }

    bool IsWrapping() const { return _wrapping; }
    void SetWrapping(bool wrapping);

    /// Multiplies the distance between lines.
    float GetLineSpacing() const { return _lineSpacing; }
    void SetLineSpacing(float spacing);

    TextOverflow GetOverflow() const { return _overflow; }
    void SetOverflow(TextOverflow overflow);
    float GetLeastFontSize() const { return _leastFontSize; }
    void SetLeastFontSize(float size);

    // As in `TextEffects`. They take no room, and of the label's colour only the alpha.
    Color GetOutlineColor() const { return _effects.OutlineColor; }
    void SetOutlineColor(Color color);
    float GetOutlineWidth() const { return _effects.OutlineWidth; }
    void SetOutlineWidth(float width);
    Color GetShadowColor() const { return _effects.ShadowColor; }
    void SetShadowColor(Color color);
    Vector2 GetShadowOffset() const { return _effects.ShadowOffset; }
    void SetShadowOffset(Vector2 offset);

    // At the full font size, whatever the overflow. An empty text takes no room.
    float MeasureWidth() const override;
    float MeasureHeight(float width) const override;

    /// Whether an ellipsis stands for the text's end.
    bool IsCut() const;

    /// For a text of one line: the x, in the object's space, before each UTF-16 unit and behind the last.
    List<float> MeasureCaretPlaces() const;

protected:
    virtual Internal::StyledText ReadText() const;

    void Paint(Painter& painter) override;
    void OnDisable() override;

private:
    /// All that follows from the text and the settings, each part worked out when it is first asked for.
    struct Derived {
        Internal::StyledText text;
        int fallbackRevision = 0;
        std::optional<float> naturalWidth;
        std::optional<Vector2> measuredSize; // the height at that width
        std::optional<Vector2> room;         // that `block` is set for
        Internal::TextBlock block;
        std::optional<Internal::TextMesh> mesh;
    };

    template <class T>
    void Change(T& setting, const T& value);
    template <class T>
    void ChangeEffect(T& setting, const T& value);

    Derived& Derive() const;
    Internal::Typesetter MakeTypesetter(float width) const;
    const Internal::TextBlock& GetBlock(Vector2 size) const;
    Vector2 GetOrigin(Rect rect) const;
    std::vector<Internal::TextMesh::SpanLook> GetLooks() const;
    TextEffects GetEffects(const String& style) const;
    void FollowScale(float pixelsPerUnit);

    String _text = "";
    Ref<Font> _font;
    float _fontSize = 24;
    float _leastFontSize = 12;
    float _lineSpacing = 1;
    bool _bold = false;
    bool _wrapping = true;
    TextAlignment _alignment = TextAlignment::Center;
    VerticalTextAlignment _verticalAlignment = VerticalTextAlignment::Middle;
    TextOverflow _overflow = TextOverflow::RunOver;
    TextEffects _effects;

    mutable std::optional<Derived> _derived;
    mutable std::set<std::string> _missingCharacters; // each is logged once, as is each missing style
    mutable std::map<String, Ref<TextStyle>> _styles;
    std::optional<int> _paintedFrame;
    float _paintedScale = 0;
};
