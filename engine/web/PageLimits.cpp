#include "engine/web/PageLimits.h"

#include <gumbo.h>
#include <litehtml/el_anchor.h>
#include <litehtml/el_body.h>
#include <litehtml/el_break.h>
#include <litehtml/el_div.h>
#include <litehtml/el_font.h>
#include <litehtml/el_image.h>
#include <litehtml/el_para.h>
#include <litehtml/el_style.h>
#include <litehtml/el_table.h>
#include <litehtml/el_td.h>
#include <litehtml/el_tr.h>

#include <memory_resource>
#include <utility>

#include "engine/object/Error.h"
#include "engine/task/ProcessorTime.h"
#include "engine/web/PageStyles.h"

namespace Internal {

namespace {

namespace html = litehtml;

/// Of the processor's time, so that a busy device refuses no page that an idle one shows. Any honest page takes a
/// small part of it.
constexpr double MostSeconds = 0.5;

constexpr int DeepestNesting = 100;
constexpr int DeepestTables = 4; // of those that the library adds
constexpr int WidestSpan = 64;
constexpr int MostCells = 1 << 16;  // every row of a table takes the memory of the widest
constexpr int HighestNumber = 9999; // in a list, since in Roman numerals it takes a letter for each thousand

void CheckNode(const GumboNode& node, int depth) {
    if (node.type != GUMBO_NODE_ELEMENT && node.type != GUMBO_NODE_TEMPLATE) return;
    if (depth > DeepestNesting) throw FormatError("a page that is nested too deeply");
    const GumboVector& children = node.v.element.children;
    for (unsigned i = 0; i < children.length; ++i) CheckNode(*static_cast<GumboNode*>(children.data[i]), depth + 1);
}

class StyleElement : public html::el_style {
public:
    using el_style::el_style;

    bool appendChild(const ptr& text) override {
        text->get_text(_styles);
        return true;
    }

    void set_attr(const char* name, const char* value) override {
        if (name == std::string_view("media")) _media = value;
    }

    void parse_attributes() override {
        if (_media.find("dark") != _media.npos) return; // as in `KeepPlainRules`
        const auto document = get_document();
        document->add_stylesheet(KeepPlainRules(_styles, *document->root()).c_str(), nullptr, _media.c_str());
    }

private:
    std::string _media;
    std::string _styles;
};

bool IsAsHighAsView(const html::element& element) {
    const std::string_view height = element.get_style_property("height", false, "");
    const html::element::ptr around = element.parent();
    return height.ends_with("vh") || (height.ends_with('%') && (!around || IsAsHighAsView(*around)));
}

/// Checks the time in what the library calls again and again: matching styles, laying out and drawing. Of the tag's own
/// attributes it keeps what the library can take.
template <class Element>
class TimedElement : public Element {
public:
    TimedElement(const html::document::ptr& document, PageLimits& limits) : Element(document), _limits(limits) {}

    /// A span of less than one column leads the library out of its memory, and a wide one fills it.
    void set_attr(const char* name, const char* value) override {
        const bool isSpan = name == std::string_view("colspan") || name == std::string_view("rowspan");
        Element::set_attr(name, isSpan ? std::to_string(std::clamp(std::atoi(value), 1, WidestSpan)).c_str() : value);
    }

    void parse_styles(bool isAgain) override {
        if (const char* styles = Element::get_attr("style"))
            Element::set_attr("style", KeepPlainStyles(styles, *Element::get_document()->root()).c_str());
        Element::parse_styles(isAgain);
        ShowAll();
    }

    using Element::select;
    int select(const html::css_element_selector& selector, bool withPseudo) override {
        _limits.CheckTime();
        return Element::select(selector, withPseudo);
    }

    int render(int x, int y, int width, bool isSecond) override {
        _limits.CheckTime();
        return Element::render(x, y, width, isSecond);
    }

    int place_element(const html::element::ptr& child, int width) override {
        _limits.CheckTime();
        return Element::place_element(child, width);
    }

    void draw_children(html::uint_ptr target, int x, int y, const html::position* clip, html::draw_flag flag,
                       int order) override {
        _limits.CheckTime();
        Element::draw_children(target, x, y, clip, flag, order);
    }

private:
    /// Only the page as a whole scrolls, so a box that would by itself, or that hides what goes beyond the view, grows.
    void ShowAll() {
        const bool hides = this->m_overflow == html::overflow_hidden && !IsAsHighAsView(*this);
        if (this->m_overflow == html::overflow_visible || hides) return;
        this->m_css_min_height = this->m_css_height;
        for (html::css_length* limit : {&this->m_css_height, &this->m_css_max_height, &this->m_css_offsets.bottom})
            limit->predef(0);
    }

    PageLimits& _limits;
};

class BodyElement : public TimedElement<html::el_body> {
public:
    using TimedElement::TimedElement;

    /// Those of old pages, which the library does not know.
    void parse_attributes() override {
        for (const auto& [name, style] : {std::pair("bgcolor", "background-color"), std::pair("text", "color")})
            if (const char* color = get_attr(name)) m_style.add_property(style, color, nullptr, false, this);
        el_body::parse_attributes();
    }
};

/// Refuses what nothing could end once the layout has begun.
struct TableCheck {
    int64_t rows = 0, columns = 0; // as if all tables were one

    void Check(const html::element& element, int tables = 0) {
        // The library puts tables without a tag around stray rows and cells. It lays each out several times for each
        // time that the one around it is, and nothing checks the time there.
        if (element.get_display() == html::display_table && !*element.get_tagName()) ++tables;
        if (tables > DeepestTables) throw FormatError("too many tables within tables");

        int64_t width = 0;
        for (size_t i = 0; i < element.get_children_count(); ++i) {
            const html::element::ptr child = element.get_child(int(i));
            width += std::atoi(child->get_attr("colspan", "1"));
            Check(*child, tables);
        }
        if (element.get_display() != html::display_table_row) return;
        columns = std::max(columns, width);
        if (++rows * columns > MostCells) throw FormatError("too large a table");
    }
};

class RootElement : public TimedElement<html::html_tag> {
public:
    using TimedElement::TimedElement;

    /// The library looks for a table around a stray cell, and around the root there is nothing.
    const char* get_style_property(const char* name, bool inherited, const char* fallback) const override {
        return std::string_view(name) == "display" ? "block" : html_tag::get_style_property(name, inherited, fallback);
    }

    /// The last step before the layout, and the first that goes through nested tables more than once.
    void init() override {
        TableCheck().Check(*this);
        html_tag::init();
    }
};

/// Numbers itself, as the library's own does, which cannot be derived from.
class ListItem : public TimedElement<html::html_tag> {
public:
    using TimedElement::TimedElement;

    void parse_attributes() override {
        html_tag::parse_attributes();
        const int start = std::atoi(parent()->get_attr("next_index", parent()->get_attr("start", "1")));
        const int number = std::clamp(start, -HighestNumber, HighestNumber);
        set_attr("list_index", std::to_string(number).c_str());
        parent()->set_attr("next_index", std::to_string(number + 1).c_str());
    }
};

template <class Element>
html::element::ptr Make(const html::document::ptr& document, PageLimits& limits) {
    return std::make_shared<Element>(document, limits);
}

} // namespace

void PageLimits::Renew() {
    _end = GetProcessorSeconds() + MostSeconds;
}

void PageLimits::CheckTime() {
    constexpr unsigned CallsBetweenLooks = 16;
    if (++_looks % CallsBetweenLooks == 0 && GetProcessorSeconds() > _end)
        throw FormatError("a page that takes too long");
}

void PageLimits::CheckSource(const std::string& source) {
    if (std::ssize(source) > MostBytes) throw FormatError("too large a page");

    // The parser is the library's own. It is written in C and has no way to stop, so the error passes through it, and
    // the memory is freed here.
    struct Work {
        PageLimits& limits;
        std::pmr::monotonic_buffer_resource memory;
    } work{*this, {}};
    GumboOptions options = kGumboDefaultOptions;
    options.max_errors = 0;
    options.userdata = &work;
    options.allocator = [](void* data, size_t size) {
        static_cast<Work*>(data)->limits.CheckTime();
        return static_cast<Work*>(data)->memory.allocate(size);
    };
    options.deallocator = [](void*, void*) {};
    const std::string_view read = source.c_str(); // as the library does, which stops at a zero
    CheckNode(*gumbo_parse_with_options(&options, read.data(), read.size())->root, 0);
}

html::element::ptr PageLimits::CreateElement(const std::string& tag, const html::document::ptr& document) {
    static const std::map<std::string, html::element::ptr (*)(const html::document::ptr&, PageLimits&)> makers = {
        {"html", Make<RootElement>},
        {"a", Make<TimedElement<html::el_anchor>>},
        {"body", Make<BodyElement>},
        {"br", Make<TimedElement<html::el_break>>},
        {"div", Make<TimedElement<html::el_div>>},
        {"font", Make<TimedElement<html::el_font>>},
        {"img", Make<TimedElement<html::el_image>>},
        {"li", Make<ListItem>},
        {"p", Make<TimedElement<html::el_para>>},
        {"table", Make<TimedElement<html::el_table>>},
        {"td", Make<TimedElement<html::el_td>>},
        {"th", Make<TimedElement<html::el_td>>},
        {"tr", Make<TimedElement<html::el_tr>>},
    };
    if (tag == "style") return std::make_shared<StyleElement>(document);
    if (tag == "base" || tag == "link" || tag == "script" || tag == "title") return nullptr; // never laid out
    const auto maker = makers.find(tag);
    return (maker == makers.end() ? Make<TimedElement<html::html_tag>> : maker->second)(document, *this);
}

} // namespace Internal
