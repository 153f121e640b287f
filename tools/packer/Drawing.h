#pragma once

#include <pugixml.hpp>

#include "tools/packer/Job.h"
#include "tools/packer/Picture.h"

typedef struct _RsvgHandle RsvgHandle;

namespace Packer {

/// An SVG file, with what it takes from other files worked in. All of it throws `FormatError`.
class Drawing {
public:
    Drawing(Job& job, const fs::path& file);

    pugi::xml_node GetRoot() const { return _document.document_element(); }
    float GetDensity() const;

    /// The whole drawing, or only the element with this id where it stands.
    Picture Render(float density, const std::string& id = "") const;

    /// From the drawing's own coordinates to interface units from its top left.
    Vector2 ToUnits(Vector2 point) const;

private:
    pugi::xml_document _document;
    std::shared_ptr<RsvgHandle> _handle;
    Vector2 _size;
    Rect _viewBox;
};

/// The file as it is written, without following its links.
void ReadDocument(Job& job, const fs::path& file, pugi::xml_document& document);

/// An attribute that holds so many numbers; nothing when the element lacks it.
std::vector<float> NumbersIn(pugi::xml_node element, const char* attribute, size_t count);

} // namespace Packer
