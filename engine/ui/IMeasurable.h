#pragma once

/// A component that knows how much room its content wants: a label, a picture, a layout group.
class IMeasurable {
public:
    virtual float MeasureWidth() const = 0;
    virtual float MeasureHeight(float width) const = 0;

protected:
    ~IMeasurable() = default;
};
