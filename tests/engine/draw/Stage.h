/*
 * Builds scenes for drawing tests: canvases, parts placed on them by rectangle, and bitmaps
 * computed pixel by pixel.
 */
#pragma once

#include "engine/draw/Display.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "tests/support/Pictures.h"

// What the tests of drawing put on the screen.

constexpr Color Red = {1, 0, 0};
constexpr Color Green = {0, 1, 0};
constexpr Color Blue = {0, 0, 1};
constexpr Color Yellow = {1, 1, 0};

inline Ref<GameObject> AddCanvas(const Ref<GameObject>& parent = nullptr, int sortingOrder = 0) {
    const Ref<GameObject> object = GameObject::Create("Canvas", parent);
    object->AddComponent<Canvas>()->SortingOrder = sortingOrder;
    return object;
}

/// `area` counts from the parent's middle.
template <class T>
Ref<T> AddAt(const Ref<GameObject>& parent, Rect area) {
    const Ref<GameObject> object = GameObject::Create("Part", parent);
    // A corner and size become a centre and size: {0, 0, 200, 100} is placed at (100, 50). This
    // relies on a new transform having its anchor and pivot in the middle.
    object->GetTransform()->SetSize(area.Size());
    object->GetTransform()->SetAnchoredPosition(area.Center());
    return object->AddComponent<T>();
}

inline Ref<Image> AddBlock(const Ref<GameObject>& parent, Color color, Rect area = {-50, -50, 100, 100}) {
    const Ref<Image> image = AddAt<Image>(parent, area);
    image->Solid = true;
    image->SetColor(color);
    return image;
}

inline Bitmap MakeBitmap(int width, int height, auto colorAt) {
    Bitmap bitmap(width, height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) bitmap.SetPixel(x, y, colorAt(x, y));
    return bitmap;
}

/// Red and green above, blue and yellow below.
inline Bitmap MakeQuarters(int width, int height) {
    // Capturing by reference works because MakeBitmap calls this before it returns. With odd sizes
    // the middle goes right and below: of 5 columns, 2 are red and 3 green.
    return MakeBitmap(width, height, [&](int x, int y) {
        return y < height / 2 ? (x < width / 2 ? Red : Green) : (x < width / 2 ? Blue : Yellow);
    });
}
