/*
 * Converts steps and texts to the fields of a row or line and reads texts back from a row, with
 * small helpers for names, digests and toasts. The order of fields in both FieldsOf is shared by
 * workbooks and game files, so changing it changes both formats.
 */
#include "game/devtools/story/StoryFiles.h"

#include "engine/files/Cipher.h"
#include "engine/files/Files.h"
#include "engine/object/Enum.h"
#include "engine/text/Strings.h"
#include "game/ui/dialogs/Dialogs.h"

namespace Internal::StoryFiles {

// Covers all bytes of the file, so even a change outside the sheet of steps counts.
String DigestOf(const String& file) {
    return Md5Hex(Files::ReadBytes(file));
}

void Toast(const String& text) {
    ShowToast(text, Timing::AtOnce);
}

// "Intro" with ".csv" gives "Intro.csv", while "../Intro" throws.
String FileNamed(const String& name, const String& ending) {
    if (name.Str().find_first_of("/\\") != std::string::npos)
        throw ArgumentError("\"" + name + "\" cannot name a file");
    return name + ending;
}

String NameOfFile(const String& path) {
    return Files::ToNative(path).filename().string();
}

List<String> ReadLines(const String& file) {
    // Without "\r", files with Windows line ends give the same lines as others.
    const List<String> lines = Strings::Split(Strings::Replace(Files::ReadText(file), "\r", ""), "\n");
    return lines.FindAll([](const String& line) { return !line.IsEmpty(); });
}

List<Any> FieldsOf(const Conversation_Sequence& step) {
    return {
        step.SeqId,     EnumName(step.TargetObjectTag), step.ProductionKey, EnumName(step.ProdTag), step.Emotion + "",
        step.ScriptKey, step.Value.ToString() + "",     step.ResourceKey,   step.IsSkipPoint};
}

// All speakers come before all lines: 2 keys + 4 + 4 make the 10 TextColumns.
List<String> FieldsOf(const Conversation_Text& text) {
    const List<String> fields = {text.Text_Key, text.ResourceKey};
    for (int column = 0; column < Conversation_Text::ColumnCount; ++column) fields.Add(text.TalkerIn(column));
    for (int column = 0; column < Conversation_Text::ColumnCount; ++column) fields.Add(text.TalkIn(column));
    return fields;
}

Ref<Conversation_Text> ReadText(const Workbook& book, int row) {
    List<String> fields;
    for (int column = 1; column <= TextColumns; ++column) // a tab would end the field in the game's files
        fields.Add(Strings::Replace(book.GetText(row, column) + "", "\t", " "));
    return New<Conversation_Text>(fields);
}

String WithMarkedBreaks(const String& text) {
    // "\r" goes first, so a Windows line break becomes a single "||".
    return Strings::Replace(Strings::Replace(text, "\r", ""), "\n", "||");
}

} // namespace Internal::StoryFiles
