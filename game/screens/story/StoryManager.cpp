#include "game/screens/story/StoryManager.h"

#include "engine/object/RunInstance.h"
#include "engine/text/Strings.h"
#include "game/content/ResourceLoad.h"

namespace {

/// From "x#y". What cannot be read is 0.
Vector3 ParsePair(const String& text) {
    const List<String> numbers = Strings::Split(text, "#");
    const auto at = [&](int index) {
        return numbers.HasIndex(index) ? Strings::ParseFloat(numbers[index]).value_or(0) : 0;
    };
    return {at(0), at(1), 0};
}

} // namespace

Ref<StoryManager> StoryManager::Instance() {
    return RunInstance<StoryManager>();
}

StoryManager::StoryManager() {
    Init();
}

void StoryManager::Init() {
    if (!std::exchange(_init, true)) InitStoryPosition();
}

void StoryManager::InitStoryPosition() {
    _posList.Clear();
    for (const String& line : Strings::Split(ResourceLoad::LoadStoryCharacterPosition("CharacterPosition"), "\n")) {
        const List<String> fields = Strings::Split(line, "\t");
        if (fields.Count() < 3) continue;
        const auto place = New<Story_Position>();
        place->Key = fields[0];
        place->Posistion = ParsePair(fields[1]);
        place->Scale = ParsePair(fields[2]);
        _posList.TryAdd(place->Key, place);
    }
}

Ref<Story_Position> StoryManager::GetStory_Position(const String& key) const {
    return _posList.Get(key);
}
