#pragma once

#include "tools/packer/Reading.h"

namespace Packer {

/// The keys that place an object, as its looks and its own lines have left them.
class Placement {
public:
    static constexpr std::string_view Keys[] = {"anchor", "margin", "position", "size",    "width",
                                                "height", "pivot",  "scale",    "rotation"};

    /// Throws `FormatError` for a value that does not fit, or that means nothing with the present anchor.
    void Set(std::string_view key, const json::value& value);

    /// The transform's properties, as far as they differ from a new one's.
    json::object GetValues() const;

private:
    struct Axis {
        float anchorMin = 0.5f;
        float anchorMax = 0.5f;
        float pivot = 0.5f;
        float marginMin = 0;
        float marginMax = 0;
        float position = 0;
        float size = 0;

        void Anchor(float min, float max);
        void Resize(float length, std::string_view name);
        bool IsStretched() const { return anchorMin != anchorMax; }
        bool HasEdge() const { return IsStretched() || anchorMin == 0 || anchorMin == 1; }
        float GetSizeDelta() const { return IsStretched() ? -marginMin - marginMax : size; }
        float GetAnchoredPosition() const;
    };

    void SetAnchor(const json::value& value);
    void SetMargin(Insets margin);

    Axis _x;
    Axis _y;
    float _z = 0;
    Vector3 _scale = {1, 1, 1};
    Vector3 _rotation;
};

} // namespace Packer
