#pragma once

#include "engine/ui/PointerHandler.h"

class Button;

/// Makes its object a little larger while it is pressed.
class UIButtonScale : public PointerHandler {
public:
    bool Takes(PointerAction action, const PointerEvent& event) const override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnCreate() override;

private:
    void ScaleTo(Vector3 scale);

    Vector3 _originScale;
    Ref<Button> _button;
    bool _grown = false;
};
