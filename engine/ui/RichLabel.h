#pragma once

#include "engine/ui/Label.h"

/// A label whose text may hold tags. They nest, and one that is never closed holds to the end.
///
///     <color=#RRGGBB>, <color=#RRGGBBAA>   in place of the label's colour; the label's alpha still fades it
///     <size=16>, <size=+8>, <size=-2>      with a sign, from the label's font size
///     <material=Name>                      the `TextStyle` "TextStyles/Name", in place of the label's effects
///     <b>, <i>
///
/// Anything else, a tag with a value that makes no sense too, is shown as it is written.
class RichLabel : public Label {
protected:
    Internal::StyledText ReadText() const override;
};
