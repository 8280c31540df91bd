#include <benchmark/benchmark.h>
#include <sys/resource.h>

#include <cstdlib>
#include <string>

/// A fresh process plays this much and ends. Counts what it and the driver around it take of the processor, and the
/// memory of the larger one.
static void Play(benchmark::State& state, const std::string& script) {
    const auto taken = [] {
        rusage all{};
        getrusage(RUSAGE_CHILDREN, &all);
        return all;
    };
    const auto seconds = [](const rusage& r) {
        return double(r.ru_utime.tv_sec + r.ru_stime.tv_sec) + double(r.ru_utime.tv_usec + r.ru_stime.tv_usec) / 1e6;
    };
    const double before = seconds(taken());
    for (auto _ : state) {
        if (std::system(("printf '" + script + "' | " DRIVER " - > /dev/null").c_str())) state.SkipWithError("failed");
    }
    state.counters["cpu_ms"] = (seconds(taken()) - before) * 1000 / double(state.iterations());
    state.counters["MB"] = double(taken().ru_maxrss) / 1024;
}
BENCHMARK_CAPTURE(Play, ToTheFirstFrame, "start\\n")->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Play, AnHourAtRest, "start\\nwait 3600\\n")->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Play, ToAPicture, "start\\nwait 1\\npicture build/start.png\\n")
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);
