/*
 * Shows a question, a message or a web page over the game and reports how the player has closed
 * it. The three public calls go through Open, which instantiates a template, keeps it for the
 * whole run and attaches a Buttons component that holds the callback. From then on Buttons works
 * alone: it watches the pointer and the back key, destroys the sheet and passes on the answer.
 */
#include "demo/native/Sheet.h"

#include "engine/device/Input.h"
#include "engine/device/NativeCode.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"
#include "engine/web/WebView.h"

namespace {

class Buttons : public Component {
public:
    Sheet::Closed closed;

protected:
    void OnCreate() override {
        NativeCode::ClaimBackKey({this, [this] { Close(false); }});
    }

    void OnFrame() override {
        if (Input::PointerWentDown()) _pressed = ButtonUnderPointer();
        // Press and release must meet on the same button: pressing Agree and letting go over
        // Dismiss closes nothing.
        if (Input::PointerWentUp() && _pressed && _pressed == ButtonUnderPointer())
            Close(_pressed->GetName() == "Agree");
    }

private:
    void Close(bool agreed) {
        GetGameObject()->Destroy();
        // The field is emptied first and the callback runs as a temporary, so the call does not
        // depend on a component that is being destroyed.
        std::exchange(closed, nullptr)(agreed);
    }

    // Only the first hit counts, so an object in front of a button blocks it. Where a template has
    // no Agree, the search goes on to Dismiss.
    Ref<GameObject> ButtonUnderPointer() const {
        const List<Ref<GameObject>> hits = Pointer::Raycast(Input::GetPointerPosition());
        for (const char* name : {"Agree", "Dismiss"})
            if (const auto button = GetGameObject()->FindDescendant(name);
                button && !hits.IsEmpty() && hits.First()->IsWithin(button))
                return button;
        return nullptr;
    }

    Ref<GameObject> _pressed;
};

// The parent must have a descendant of that name that carries a Label.
void Write(const Ref<GameObject>& parent, const String& label, const String& text) {
    parent->FindDescendant(label)->GetComponent<Label>()->SetText(text);
}

Ref<GameObject> Open(const String& path, const String& title, const Sheet::Closed& closed) {
    const Ref<GameObject> sheet = Instantiate(Template::Load(path));
    sheet->SetLifetime(Lifetime::WholeRun);
    sheet->AddComponent<Buttons>()->closed = closed;
    Write(sheet, "Heading", title);
    return sheet;
}

} // namespace

void Sheet::Ask(const String& title, const String& words, const String& agreement, const Closed& closed) {
    const Ref<GameObject> sheet = Open("Native/NativeQuestion", title, closed);
    Write(sheet, "Words", words);
    Write(sheet->FindDescendant("Agree"), "Caption", agreement);
}

void Sheet::Tell(const String& title, const String& words, const Closed& closed) {
    Write(Open("Native/NativeMessage", title, closed), "Words", words);
}

void Sheet::Browse(const String& title, const String& url, const Closed& closed) {
    Open("Native/NativeBrowser", title, closed)->GetComponentInChildren<WebView>()->LoadUrl(url);
}
