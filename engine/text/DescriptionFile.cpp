#include "engine/text/DescriptionFile.h"

#include "engine/files/Resources.h"
#include "engine/math/Color.h"
#include "engine/math/Geometry.h"
#include "engine/types/JsonReader.h"

namespace {

class DescriptionReader final : public JsonReader {
    bool ReadSpecial(const boost::json::value& json, const TypeInfo& type, void* address) override {
        if (type == TypeOf<Color>()) *static_cast<Color*>(address) = ReadColor(json);
        else if (type == TypeOf<Vector2>()) *static_cast<Vector2*>(address) = ReadVector(json);
        else return false;
        return true;
    }

    void OnUnknownMember(const TypeInfo& type, std::string_view name) override {
        throw FormatError(fmt::format("{} has no field {}", type.GetName(), name));
    }

    Color ReadColor(const boost::json::value& json) {
        String text;
        Read(json, TypeOf<String>(), &text);
        if (const std::optional<Color> color = Color::Parse(text)) return *color;
        throw FormatError(fmt::format("\"{}\" is no colour", text));
    }

    Vector2 ReadVector(const boost::json::value& json) {
        List<float> numbers;
        Read(json, TypeOf<List<float>>(), &numbers);
        if (numbers.Count() != 2) throw FormatError("a vector has two numbers");
        return {numbers[0], numbers[1]};
    }
};

} // namespace

void Internal::ReadDescription(const std::filesystem::path& file, const TypeInfo& type, void* address) {
    DescriptionReader().Read(ParseJsonDocument(ReadWholeFile(file), true), type, address);
}
