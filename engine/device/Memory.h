#pragma once

class Memory {
public:
    /// The system takes milliseconds for each megabyte that is written to for the first time. Called where nobody
    /// minds, this sees to it that the next so many are there already.
    static void Reserve(int megabytes);
};
