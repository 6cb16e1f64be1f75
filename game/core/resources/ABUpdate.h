#pragma once
// Brings the bundles up to date while the game starts. The source's list must be signed by the download key and be for
// this version of the game. Every bundle it names that the device lacks is downloaded and checked beside the old ones.
// Only when all are there do they take their place; any failure leaves the device as it was, and the next start goes on
// with what was downloaded.
//
//     Ref<ABUpdate> update = node.Add<ABUpdate>();
//     co_await Until([=] { return update->m_bLoaded; });   // shows update->mDownloadDesc meanwhile
#include <map>
#include <optional>

#include "game/core/framework/Singleton.h"
#include "game/core/resources/AssetPath.h"

class ABUpdate : public TUSingleton<ABUpdate> {
public:
    using Bundles = std::map<std::string, AssetHashCfg>;
    // Whether the settings name a source and the key for it.
    static bool HasSource();
    // From now on bundles open as they were last downloaded, without asking the source. Before the first one opens.
    static void UseDownloaded();
    // The bundles of an update list; nothing when any line is wrong or names a file outside the bundles' folder.
    static std::optional<Bundles> ReadList(std::string_view text);

    std::string mDownloadDesc;  // for a loading page
    std::string assetbundlename;
    int currentDownCount = -1, totalDownLoadCount = 0;
    bool m_bLoaded = false;  // ended, well or not

    void Started() override;

private:
    Routine Run();
    Routine Update();
    bool IsUpToDate() const;
    Routine Fetch(std::string file, std::int64_t length, double seconds);  // into m_body
    Routine FindMissing();                                                 // into m_missing
    Routine Download();                                                    // clears m_missing when all are there
    void TakeOver();

    std::string m_list;  // its signature, and in the next lines the list itself
    Bundles m_source, m_missing;
    std::optional<std::string> m_body;
};
