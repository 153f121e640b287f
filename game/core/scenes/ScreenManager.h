#pragma once

/// The size for which the interface is laid out, in its own units.
class ScreenManager {
public:
    static constexpr int UIBaseWidth = 1280;
    static constexpr int UIBaseHeight = 720;
    static constexpr int UIBaseWidth_Half = UIBaseWidth / 2;
    static constexpr int UIBaseHeight_Half = UIBaseHeight / 2;
};
