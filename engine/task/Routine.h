#pragma once

#include "engine/object/Any.h"
#include "engine/task/Task.h"

/// The body of a task that is not compiled: what a scripted or patched task method hands back. See `Task::From`.
class Routine : public Object {
public:
    /// Runs up to the next wait; false when the routine has ended instead.
    virtual bool MoveNext() = 0;

    /// What it waits for: a `Wait`, an `Operation`, a task or another routine. Anything else means the next frame.
    virtual Any GetCurrent() const = 0;
};
