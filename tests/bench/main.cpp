/*
 * Runs the benchmarks and judges them by the limits that other sources register. Static Figure
 * objects enter themselves in one shared list during static initialisation. While the benchmarks
 * run, the reporter notes the fastest repetition and its counters, and afterwards main compares
 * each figure with these notes. The exit code is 1 if a limit is missed or a run reported an
 * error, and 2 for an unknown flag.
 */
#include <fmt/format.h>

#include <map>

#include "tests/bench/Figures.h"

namespace {

std::vector<Figure>& Figures() {
    // Made on first use, because the figures register during static initialisation, whose order
    // between source files is not fixed.
    static std::vector<Figure> figures;
    return figures;
}

/// Keeps each benchmark's fastest repetition: whatever else the machine does only ever adds time.
class FastestRuns : public benchmark::ConsoleReporter {
public:
    FastestRuns() : ConsoleReporter(OO_None) {}

    void ReportRuns(const std::vector<Run>& runs) override {
        _hasFailed |= std::ranges::any_of(runs, &Run::error_occurred);
        const auto fastest = std::ranges::min_element(runs, {}, SecondsOf);
        // The library hands over the mean and the other aggregates in a call of their own, which
        // is dropped here.
        if (fastest->run_type != Run::RT_Iteration) return;
        ConsoleReporter::ReportRuns({*fastest});
        _seconds[fastest->benchmark_name()] = SecondsOf(*fastest);
        // Counters are kept without the benchmark's name, so a later benchmark with a counter of
        // the same name replaces the value.
        for (const auto& [name, counter] : fastest->counters) _counters[name] = counter;
    }

    bool HasFailed() const { return _hasFailed; }

    /// A figure whose benchmarks were filtered out is not judged.
    bool Judge(const Figure& figure) const {
        if (figure.isCounter) return JudgeCounter(figure);
        const bool relative = !figure.yardstick.empty();
        if (!_seconds.contains(figure.measured) || (relative && !_seconds.contains(figure.yardstick))) return true;

        // Without a yardstick the divisor is 1 and the value stays in seconds; a limit of 0.001 is
        // then printed as 1.000 ms.
        const double value = _seconds.at(figure.measured) / (relative ? _seconds.at(figure.yardstick) : 1);
        const bool met = value <= figure.limit;
        fmt::print("{:6} {}: ", met ? "met" : "MISSED", figure.measured);
        if (relative) fmt::print("{:.2f} times {} (at most {})\n", value, figure.yardstick, figure.limit);
        else fmt::print("{:.3f} ms (at most {:.3f})\n", value * 1000, figure.limit * 1000);
        return met;
    }

private:
    bool JudgeCounter(const Figure& figure) const {
        if (!_counters.contains(figure.measured)) return true;
        const double value = _counters.at(figure.measured);
        const bool met = value <= figure.limit;
        fmt::print("{:6} {}: {:.3f} (at most {:.3f})\n", met ? "met" : "MISSED", figure.measured, value, figure.limit);
        return met;
    }

    // The accumulated time covers all iterations: 0.05 seconds over 100 of them make 0.0005 each.
    static double SecondsOf(const Run& run) { return run.cpu_accumulated_time / static_cast<double>(run.iterations); }

    std::map<std::string, double> _seconds;
    std::map<std::string, double> _counters;
    bool _hasFailed = false;
};

} // namespace

Figure Figure::Against(std::string measured, std::string yardstick, double factor) {
    return Figures().emplace_back(Figure{std::move(measured), std::move(yardstick), factor});
}

Figure Figure::Within(std::string measured, double seconds) {
    return Against(std::move(measured), "", seconds);
}

Figure Figure::AtMost(std::string counter, double limit) {
    return Figures().emplace_back(Figure{std::move(counter), "", limit, true});
}

int main(int count, char** words) {
    // Many short repetitions in mixed order, so that a figure and its yardstick meet the same machine.
    std::string defaults[] = {"--benchmark_repetitions=20", "--benchmark_min_time=0.05",
                              "--benchmark_enable_random_interleaving=true"};
    std::vector<char*> arguments(words, words + count);
    // The defaults go in right behind the program's name, ahead of the caller's flags. The library
    // lets the last of several equal flags win, so the command line can override them.
    for (std::string& flag : defaults) arguments.insert(arguments.begin() + 1, flag.data());
    count = static_cast<int>(arguments.size());
    benchmark::Initialize(&count, arguments.data());
    if (benchmark::ReportUnrecognizedArguments(count, arguments.data())) return 2;

    FastestRuns runs;
    benchmark::RunSpecifiedBenchmarks(&runs);
    bool allMet = !runs.HasFailed();
    // With &= the call is made even after a miss, so the remaining figures are still printed.
    for (const Figure& figure : Figures()) allMet &= runs.Judge(figure);
    return allMet ? 0 : 1;
}
