#pragma once

#include <optional>

#include "engine/draw/Bitmap.h"
#include "engine/math/Geometry.h"

namespace Internal {

/// A document that can be laid out and drawn. Its points count from the top left, with y down. `Update` and `Draw`
/// throw for a page that could use up the stack or hold up the game.
class WebPage {
public:
    static std::shared_ptr<WebPage> Create(const String& html, const String& url);

    virtual ~WebPage() = default;

    /// Takes a picture that has come, and lays the page out for a view of this size. False if nothing has changed.
    virtual bool Update(Vector2 view) = 0;
    virtual bool IsLoading() const = 0;
    virtual float GetHeight() const = 0;

    /// Fills the bitmap with that part of the page.
    virtual void Draw(Bitmap& bitmap, Rect part) = 0;

    /// What a click there leads to: an http or https address, a place on the page itself ("#rules"), or none.
    virtual String FindLink(Vector2 point) = 0;

    /// How far down the page such a place lies, if there is one.
    virtual std::optional<float> FindPlace(const String& link) = 0;
};

} // namespace Internal
