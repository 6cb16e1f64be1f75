/*
 * Sorts content files into bundles and packs again those whose sources or answers differ from what
 * the last run noted. Steps must register first, as a plan holds pointers into their list. A run
 * plans, deletes bundles that left the plan, packs on worker threads where each task has its own
 * slot, and gathers the slots on one thread. Messages and needs are joined there, so their order
 * follows the bundle names and not the threads. The state file is written last, for the next run
 * to compare with.
 */
#include "tools/packer/Packer.h"

#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/base/Strings.h"
#include "tools/packer/Job.h"
#include "tools/packer/Parallel.h"

namespace {
constexpr const char* manifestBundle = "gameassetbundle";
constexpr const char* stateFile = ".packed";

// A static inside a function is made on first use, so steps can register from the static
// initialisers of other source files in whichever order these run.
std::vector<PackStep>& Steps() {
    static std::vector<PackStep> steps;
    return steps;
}

// The step with the deepest folder, then the one with the longest ending.
const PackStep* StepFor(std::string_view path) {
    const PackStep* best = nullptr;
    for (const PackStep& step : Steps()) {
        if (!StartsWith(path, step.folder + "/") || !EndsWith(path, step.ending)) continue;
        // Pairs compare the folder length first: for "a/b/c.x", folder "a/b" with no ending weighs
        // (3, 0) and beats "a" with ".x" at (1, 2). On a tie the step registered earlier stays.
        auto weight = [](const PackStep& s) { return std::pair(s.folder.size(), s.ending.size()); };
        if (!best || weight(step) > weight(*best)) best = &step;
    }
    return best;
}

using Sources = std::map<const PackStep*, std::vector<std::string>>;

std::map<std::string, Sources> Plan(const ContentFiles& files, PackResult& result) {
    std::map<std::string, Sources> plan;
    for (const auto& [path, file] : files.All()) {
        const PackStep* step = StepFor(path);
        if (!step) {
            result.messages.push_back(Format("{0}: warning: nothing packs this kind of file", file.string()));
            continue;
        }
        std::string bundle = step->bundleOf(path);
        if (!bundle.empty()) plan[bundle][step].push_back(path);
    }
    // A bundle is a file, so none can be the folder of another.
    for (const auto& [bundle, sources] : plan) {
        // Looking at the next name would not do, as "a-b" sorts between "a" and "a/b". The search
        // for "a/" lands on the first name below that folder, if there is one.
        auto below = plan.lower_bound(bundle + "/");
        if (below == plan.end() || !StartsWith(below->first, bundle + "/")) continue;
        result.good = false;
        result.messages.push_back(Format("{0}: error: the bundle {1} has the name of a folder of bundles, as of {2}",
                                         files.Where(sources.begin()->second.front()), bundle, below->first));
    }
    return plan;
}

// Covers which files go to which step, not what is in them; changed content shows in the answers
// that IsUnchanged asks for again.
std::string Describe(const Sources& sources) {
    std::vector<std::string> lines;
    for (const auto& [step, paths] : sources) {
        std::string line = step->folder + "*" + step->ending;
        for (const std::string& path : paths) line += " " + path;
        lines.push_back(line);
    }
    std::sort(lines.begin(), lines.end());  // steps register in no fixed order
    std::string all;
    for (const std::string& line : lines) all += line + "\n";
    return Fingerprint(all);
}

// What earlier runs left: one line a fact, its parts set apart by tabs.
using State = std::map<std::string, PackedBundle>;

// A change of the packer itself can change every bundle.
const std::string& PackerStamp() {
    static const std::string stamp = Fingerprint(ReadFile("/proc/self/exe").value_or(""));
    return stamp;
}

State ReadState(const std::filesystem::path& file) {
    State state;
    std::optional<std::string> text = ReadFile(file);
    std::vector<std::string_view> lines = Split(text ? *text : std::string_view(), '\n');
    bool samePacker = lines.front() == PackerStamp();
    PackedBundle* bundle = nullptr;
    for (std::string_view line : lines) {
        std::size_t cut = line.find('\t');
        if (cut == line.npos) continue;
        std::string_view fact = line.substr(0, cut), rest = line.substr(cut + 1);
        std::size_t end = rest.find('\t');
        if (fact == "bundle" && end != rest.npos) {
            bundle = &state[std::string(rest.substr(0, end))];
            // After a change of the packer, steps stays empty and matches no plan, so the bundle
            // is packed again. Its name is still kept, since RemoveOld needs it.
            if (samePacker) bundle->steps = rest.substr(end + 1);
        } else if (bundle && fact == "needs") {
            bundle->needs.emplace(rest);
        } else if (bundle && end != rest.npos) {
            // The answer stands first because the question has a tab of its own: of three parts A,
            // B and C, A is the answer and B, tab, C the question.
            bundle->answers.emplace(rest, fact);
        }
    }
    return state;
}

void WriteState(const std::filesystem::path& file, const State& state) {
    std::string text = PackerStamp() + "\n";
    for (const auto& [name, bundle] : state) {
        text += "bundle\t" + name + "\t" + bundle.steps + "\n";
        for (const std::string& other : bundle.needs) text += "needs\t" + other + "\n";
        for (const auto& [question, answer] : bundle.answers) text += answer + "\t" + question + "\n";
    }
    WriteFileSafely(file, text);
}

bool IsUnchanged(const ContentFiles& files, const PackedBundle* old, const std::string& steps) {
    if (!old || old->steps != steps) return false;
    for (const auto& [question, answer] : old->answers)
        if (files.Answer(question) != answer) return false;
    return true;
}

class Run {
public:
    Run(const std::vector<std::filesystem::path>& content, const std::filesystem::path& out)
        : files(content), out(out), old(ReadState(out / stateFile)) {}

    PackResult Pack() {
        std::map<std::string, Sources> plan = Plan(files, result);
        RemoveOld(plan);
        // Tasks point into plan, which has to live until they are collected. The list is complete
        // before the threads start, as growing it would move tasks that are in use.
        for (auto& [bundle, sources] : plan) tasks.push_back({bundle, &sources});
        ForAll(tasks.size(), [this](std::size_t i) { PackBundle(tasks[i]); });
        State state;
        for (Task& task : tasks) Collect(task, state);
        CheckNeeds(plan);
        WriteManifest();
        WriteState(out / stateFile, state);
        return std::move(result);
    }

private:
    struct Task {
        std::string bundle;
        const Sources* sources;
        PackedBundle packed;
        std::vector<std::string> messages;
        bool good = true, written = false;
    };

    // Before anything is written: a new bundle may have the name of an old folder, or lie where an old bundle was.
    void RemoveOld(const std::map<std::string, Sources>& plan) const {
        std::error_code isFull;  // a folder that still holds others stays
        for (const auto& [bundle, packed] : old) {
            if (plan.contains(bundle)) continue;
            // For "a/b" this removes the file, then the folder "a" if that left it empty, and ends
            // at out. For a missing path remove gives false, which ends the climb too.
            std::filesystem::path gone = out / bundle;
            while (gone != out && std::filesystem::remove(gone, isFull)) gone = gone.parent_path();
        }
    }

    void PackBundle(Task& task) {
        auto known = old.find(task.bundle);
        std::string steps = Describe(*task.sources);
        if (std::filesystem::exists(out / task.bundle) &&
            IsUnchanged(files, known == old.end() ? nullptr : &known->second, steps)) {
            // The old record brings its needs along, so the manifest stays complete although no
            // step ran.
            task.packed = known->second;
            return;
        }
        Job job(files, task.bundle);
        for (const auto& [step, paths] : *task.sources) job.Run(*step, paths);
        // After a complaint nothing is written, and a bundle file of an earlier run stays where it
        // is.
        if (job.good) {
            std::string why = WriteZip(out / task.bundle, job.entries);
            if (!why.empty()) job.Complain(task.sources->begin()->second.front(), 0, why);
        }
        job.packed.steps = steps;
        task.packed = std::move(job.packed);
        task.messages = std::move(job.messages);
        task.good = job.good;
        task.written = job.good;
    }

    // Needs are copied before the record is moved into the state. A record with messages,
    // complaints included, loses its steps, which makes IsUnchanged fail on the next run.
    void Collect(Task& task, State& state) {
        result.good = result.good && task.good;
        result.written += task.written;
        result.bundles++;
        result.messages.insert(result.messages.end(), task.messages.begin(), task.messages.end());
        needs[task.bundle] = task.packed.needs;
        // A bundle with warnings is packed again, so that they are seen until they are mended.
        if (!task.messages.empty()) task.packed.steps.clear();
        state[task.bundle] = std::move(task.packed);
    }

    // Needs of unchanged bundles are checked too: when the last source of a bundle goes, those
    // that still refer to it are named here.
    void CheckNeeds(const std::map<std::string, Sources>& plan) {
        for (const auto& [bundle, others] : needs)
            for (const std::string& other : others) {
                if (plan.contains(other)) continue;
                result.good = false;
                result.messages.push_back(
                    Format("error: {0} needs the bundle {1}, which nothing fills", bundle, other));
            }
    }

    // One line a bundle: its name, then its needs, set apart by spaces. It is written on each run,
    // also after complaints, and counts in neither bundles nor written.
    void WriteManifest() {
        std::string text;
        for (const auto& [bundle, others] : needs) {
            text += bundle;
            for (const std::string& other : others) text += " " + other;
            text += "\n";
        }
        std::string why = WriteZip(out / manifestBundle, {{"assetbundlemanifest.manifest", text}});
        if (why.empty()) return;
        result.good = false;
        result.messages.push_back("error: the manifest: " + why);
    }

    ContentFiles files;
    std::filesystem::path out;
    State old;
    std::vector<Task> tasks;
    std::map<std::string, std::set<std::string>> needs;
    PackResult result;
};
}  // namespace

bool Packer::AddStep(PackStep step) {
    Steps().push_back(std::move(step));
    return true;
}

PackResult Packer::Pack(const std::vector<std::filesystem::path>& content, const std::filesystem::path& out) {
    std::error_code ignored;
    std::filesystem::create_directories(out, ignored);
    return Run(content, out).Pack();
}

// "datas/comm/emoji.txt" has its slashes at 5 and 10, so "comm" is cut out and the root "datas"
// gives "datas/comm". With one slash or none, first equals last and the root alone is the bundle.
std::string Packer::FolderBundle(std::string_view root, std::string_view path) {
    std::size_t first = path.find('/'), last = path.rfind('/');
    std::string bundle(root);
    if (first != last) bundle += "/" + std::string(path.substr(first + 1, last - first - 1));
    return Lower(bundle);
}
