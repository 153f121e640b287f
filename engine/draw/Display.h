#pragma once

#include "engine/draw/Bitmap.h"
#include "engine/math/Geometry.h"

class Texture;

namespace Internal {
struct Batch;
}

/// What the graphics driver says of itself.
struct GraphicsFacts {
    String Name;
    String Vendor;
    String Version;
};

/// The screen: a window, a surface that nobody sees, or, until one of them is opened, just a size.
/// Points of the screen are pixels from its lower left corner.
class Display {
public:
    /// Opens a resizable window of the present size and switches drawing on. Throws an `Error` if it cannot, or if
    /// nobody would see it.
    static void OpenWindow(const String& title);

    /// The same without a window. Drawing stays off, since only pictures are of use there.
    static void OpenOffScreen();

    /// Also brings every setting back to its default.
    static void Close();
    static bool IsOpen();

    /// The size in which frames are drawn, and in which points of the screen count.
    static Vector2 GetSize();
    static int GetWidth() { return static_cast<int>(GetSize().x); }
    static int GetHeight() { return static_cast<int>(GetSize().y); }

    /// The part of the screen that no cut-out covers, which on a desktop is all of it.
    static Rect GetSafeArea() { return Rect::Between({}, GetSize()); }

    /// The window's own pixels, whatever the render height; 1280 x 720 at first.
    static Vector2 GetNativeSize();
    static void SetNativeSize(int width, int height);

    /// Draws in so many lines, keeping the window's shape, and stretches them over it. 0 follows the window.
    static void SetRenderHeight(int lines);

    static bool IsFullScreen();
    static void SetFullScreen(bool fullScreen);

    /// From a point of the window as its events give it, with y down.
    static Vector2 WindowToScreen(Vector2 windowPoint);

    /// Empty while nothing is open.
    static GraphicsFacts GetGraphicsFacts();

    static bool IsDrawing();
    static void SetDrawing(bool drawing);

    /// The frame's step. It does nothing unless the display is open and drawing is on.
    static void DrawFrame();

    /// Draws everything as it stands now, also while drawing is off. Opens off-screen if nothing is open.
    static Bitmap TakePicture();

private:
    friend class OffScreen;

    static void DrawInto(Texture& target, std::span<const Internal::Batch> batches);
};
