/*
 * Parses the label's text as markup at its font size.
 */
#include "engine/ui/RichLabel.h"

Internal::StyledText RichLabel::ReadText() const {
    return Internal::StyledText::FromMarkup(GetText(), GetFontSize());
}
