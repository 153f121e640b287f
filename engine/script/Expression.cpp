/*
 * Evaluates a condition by recursive descent, without building a tree: `ReadAll` starts at the
 * loosest operator, and control goes down through `ReadOr`, `ReadAnd` and `ReadNot` to
 * `ReadValue`, which comes back to `ReadOr` for parentheses and arguments. They share `_rest`, the
 * text still unread, which gets shorter with each token taken. A mistake leaves through `Fail`,
 * and the reader is not used again afterwards.
 */
#include "engine/script/Expression.h"

#include "engine/text/Strings.h"

namespace {

// Bounds the recursion, so that a long row of parentheses or `!` cannot exhaust the C++ stack. The
// outermost value counts as one, so 99 nested parentheses pass and 100 fail.
constexpr int DeepestNesting = 100;

bool IsInWord(char c) {
    return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '.';
}

/// Evaluates as it reads.
class Reader {
public:
    Reader(std::string_view text, const Map<String, Any>& parameters, const Expression::Functions& functions)
        : _rest(text), _parameters(parameters), _functions(functions) {}

    Any ReadAll() {
        const Any value = ReadOr();
        if (!PeekToken().empty()) Fail("more follows the end");
        return value;
    }

private:
    Any ReadOr() {
        // A value with no operator after it is returned as it is, so a lone text or number need
        // not be a flag.
        Any value = ReadAnd();
        while (Take("||") || Take("or")) value = std::max(ToFlag(value), ToFlag(ReadAnd()));
        return value;
    }

    Any ReadAnd() {
        Any value = ReadNot();
        while (Take("&&") || Take("and")) value = std::min(ToFlag(value), ToFlag(ReadNot()));
        return value;
    }

    Any ReadNot() {
        if (++_depth > DeepestNesting) Fail("it is nested too deeply");
        const Any value = Take("!") || Take("not") ? Any(!ToFlag(ReadNot())) : ReadValue();
        --_depth;
        return value;
    }

    Any ReadValue() {
        if (Take("'")) return ReadText();
        if (Take("(")) {
            const Any value = ReadOr();
            Expect(")");
            return value;
        }

        const String word = PeekToken();
        if (word.IsEmpty() || !IsInWord(word.Str().front())) Fail("a value is missing");
        Take(word);
        // Looked for first, so a word before a parenthesis is a call even if a parameter has its
        // name.
        if (Take("(")) return _functions(word, ReadArguments());
        if (word == "true" || word == "false") return word == "true";
        if (const std::optional<double> number = Strings::ParseDouble(word)) return *number;
        if (!_parameters.ContainsKey(word)) Fail("there is no parameter " + word.Str());
        return _parameters[word];
    }

    String ReadText() {
        // Taken raw up to the next quote, blanks included; there is no escape for a quote. Without
        // a closing one the whole rest is taken, and `Expect` fails.
        const String text = _rest.substr(0, _rest.find('\''));
        _rest.remove_prefix(text.Str().size());
        Expect("'");
        return text;
    }

    List<Any> ReadArguments() {
        const List<Any> arguments;
        if (Take(")")) return arguments;
        do arguments.Add(ReadOr());
        while (Take(","));
        Expect(")");
        return arguments;
    }

    /// A word, an operator or one other character; empty at the end.
    std::string_view PeekToken() {
        _rest.remove_prefix(std::min(_rest.find_first_not_of(" \t\r\n"), _rest.size()));
        const size_t wordLength = std::ranges::find_if_not(_rest, IsInWord) - _rest.begin();
        if (wordLength > 0) return _rest.substr(0, wordLength);
        return _rest.substr(0, _rest.starts_with("||") || _rest.starts_with("&&") ? 2 : 1);
    }

    // Compares whole tokens, so that `or` is not found at the start of `order`.
    bool Take(std::string_view token) {
        if (PeekToken() != token) return false;
        _rest.remove_prefix(token.size());
        return true;
    }

    void Expect(std::string_view token) {
        if (!Take(token)) Fail(fmt::format("{} is missing", token));
    }

    bool ToFlag(const Any& value) const {
        if (!value.Is<bool>()) Fail("an operator takes only true and false");
        return value.To<bool>();
    }

    [[noreturn]] void Fail(std::string_view reason) const {
        throw FormatError(fmt::format("The expression is wrong before \"{}\": {}", _rest.substr(0, 20), reason));
    }

    std::string_view _rest;
    const Map<String, Any>& _parameters;
    const Expression::Functions& _functions;
    int _depth = 0;
};

} // namespace

Any Expression::Evaluate(const String& text, const Map<String, Any>& parameters, const Functions& functions) {
    return Reader(text, parameters, functions).ReadAll();
}
