/*
 * Turns the fields of a scenario line into records and picks the text for the current language.
 * The constructors check the number of fields first and then read by position, so the order of the
 * columns is the format. Numbers and flags must parse, while keys are taken over as they stand.
 */
#include "game/screens/story/Conversation.h"

#include "engine/object/Enum.h"
#include "engine/text/Strings.h"
#include "game/core/TextManager.h"

namespace {

// Sets a minimum only; surplus fields are ignored. It has to run before the fields are indexed.
void Demand(const List<String>& fields, int count) {
    if (fields.Count() < count) throw FormatError(fmt::format("{} fields instead of {}", fields.Count(), count));
}

template <class T>
T Read(const std::optional<T>& value, const String& text) {
    if (!value) throw FormatError(fmt::format("\"{}\" is no number", text));
    return *value;
}

bool ReadFlag(const String& text) {
    const String word = Strings::ToLower(Strings::Trim(text));
    if (word != "true" && word != "false") throw FormatError(fmt::format("\"{}\" is neither True nor False", text));
    return word == "true";
}

/// From "x#y".
Vector3 ReadPair(const String& text) {
    // "12#-3.5" gives {12, -3.5, 0}. An error quotes the whole pair, not the half that failed.
    const List<String> numbers = Strings::Split(text, "#");
    Demand(numbers, 2);
    return {Read(Strings::ParseFloat(numbers[0]), text), Read(Strings::ParseFloat(numbers[1]), text), 0};
}

} // namespace

Conversation_Sequence::Conversation_Sequence(const List<String>& fields) {
    Demand(fields, 9);
    SeqId = Read(Strings::ParseInt(fields[0]), fields[0]);
    TargetObjectTag = ParseEnum<TargetTag>(fields[1]);
    ProductionKey = fields[2];
    ProdTag = ParseEnum<ProductionTag>(fields[3]);
    Emotion = fields[4];
    ScriptKey = fields[5];
    Value = fields[6];
    ResourceKey = fields[7];
    IsSkipPoint = ReadFlag(fields[8]);
}

int Conversation_Text::CurrentColumn() {
    // Languages count from 1 and columns from 0: 2 reads column 1. Language 5 would give 4 and is
    // held at 3, the last column; 0 is raised to column 0.
    return std::clamp(int(TextManager::CurrentLanguage()) - 1, 0, ColumnCount - 1);
}

Conversation_Text::Conversation_Text(const List<String>& fields) {
    Demand(fields, 2 + 2 * ColumnCount);
    const auto at = [&](int index) { return Strings::Replace(fields[index], "||", "\n"); };
    Text_Key = at(0);
    ResourceKey = at(1);
    // With four columns, fields 2 to 5 are the talkers and 6 to 9 the lines, so column 1 takes
    // fields 3 and 7.
    for (int column = 0; column < ColumnCount; ++column) {
        ListTalker.Add(at(2 + column));
        ListTalk.Add(at(2 + ColumnCount + column));
    }
}

String Conversation_Text::TalkerIn(int column) const {
    return ListTalker.HasIndex(column) ? ListTalker[column] : "";
}

String Conversation_Text::TalkIn(int column) const {
    return ListTalk.HasIndex(column) ? ListTalk[column] : "";
}

Story_Position::Story_Position(const List<String>& fields) {
    Demand(fields, 3);
    Key = fields[0];
    Posistion = ReadPair(fields[1]);
    Scale = ReadPair(fields[2]);
}
