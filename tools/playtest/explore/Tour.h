#pragma once
// Reaches every page, window and tab that a player can, by pressing everything once. Each is audited as the game
// filled it, and leaves a picture.
#include "tools/playtest/explore/Explorer.h"

class Tour : public Explorer {
public:
    // Without a folder for pictures nothing is drawn.
    Tour(const Exploration& exploration, std::filesystem::path pictures, std::ostream& out);
    // The steps follow in a life of their own, with a look after each: for what only scripts or rare events open.
    void Run(const std::vector<std::string>& steps = {});
    std::string GetSummary() const;
    void PrintUnreached() const override;

    std::vector<std::string> findings;  // of the audit

private:
    void Follow(const std::string& step);
    bool Turn();
    bool PassTime();
    const std::vector<Choice>& Visit();
    void SeeBusyScreen() override;
    void Audit(Node& page);
    void Photograph(const std::string& view);
    void SaveContactSheet() const;

    std::filesystem::path pictures;
    Language language;
    int round = 0;
    std::set<std::string> views, kindsOfFinding;
    std::map<std::string, bool> filled;         // of every text that was shown: whether it ever held anything
    std::map<std::string, Picture> thumbnails;  // by view
};
