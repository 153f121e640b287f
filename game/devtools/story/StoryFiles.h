#pragma once

#include "engine/object/Log.h"
#include "game/devtools/story/Workbook.h"
#include "game/screens/story/Conversation.h"

// What the three files of `Production_Manager` share.
namespace Internal::StoryFiles {

/// The one sheet of a workbook that the editor reads and writes. Its first row is a header. With a small "s", some
/// office programs would rename it.
constexpr char Sheet[] = "Sheet1";
constexpr int FirstRow = 2;
constexpr int StepColumns = 9;
constexpr int TextColumns = 10;

/// Knows the workbook that it was read from, so that it is never saved over what a writer has done there since.
struct ScenarioOfWorkbook : Conversation_Scenario {
    String Digest;
};

String DigestOf(const String& file);

void Toast(const String& text);

/// Logs an error that leaves `action`, below the heading, and lets it go on.
auto Reporting(const String& heading, auto action) {
    try {
        return action();
    } catch (const Error& error) {
        Log::Error("{}{}", heading, error.GetMessage());
        throw;
    }
}

/// Names come from typing and from other people's workbooks. Throws for one that would lead out of its folder.
String FileNamed(const String& name, const String& ending);
String NameOfFile(const String& path);
/// Those that are not empty.
List<String> ReadLines(const String& file);

// The columns of a workbook's row, which are also the fields of a line in the game's files.
List<Any> FieldsOf(const Conversation_Sequence& step);
List<String> FieldsOf(const Conversation_Text& text);
Ref<Conversation_Text> ReadText(const Workbook& book, int row);
String WithMarkedBreaks(const String& text);

} // namespace Internal::StoryFiles
