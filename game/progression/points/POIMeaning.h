// A meaning is one thing that a point of interest could offer. A refresh gathers and sorts them, and each point takes
// the first of every kind.
#pragma once

#include "game/progression/content/DialogConfig.h"
#include "game/progression/content/MissionConfig.h"

namespace game {

class POIMeaning {
public:
    virtual ~POIMeaning() = default;

    // By point, then the higher priority first, then the lower order.
    std::strong_ordering CompareTo(const POIMeaning& other) const;

    virtual const std::string& TargetPOI() const = 0;
    virtual int Priority() const = 0;
    virtual int Order() const { return 0; }
    // Whether a point that shows this meaning may go on showing it in place of the other.
    virtual bool IsSameInLogicAs(const POIMeaning& other) const = 0;
};

class MissionStepPOI final : public POIMeaning {
    DESCRIBED(MissionStepPOI)
    static constexpr int k_ReplayPriority = 1000;
    static constexpr int k_RepeatPriority = -500000;

    MissionStepPOI(Ref<MissionConfig> mission, int step, int extraPriority, int missionIndex)
        : Mission(mission), Step(step), ExtraPriority(extraPriority), MissionIndex(missionIndex) {}

    const std::string& TargetPOI() const override { return MissionStep().POI; }
    int Priority() const override { return 100000 + Step + ExtraPriority; }
    int Order() const override { return MissionIndex; }
    bool IsSameInLogicAs(const POIMeaning& other) const override;

    const game::MissionStep& MissionStep() const { return Mission->Steps[Step]; }
    bool IsMissionActivationStep() const { return Step == 0; }
    bool IsLastIncompleteMissionStep() const;

    Ref<MissionConfig> Mission;
    int Step;
    int ExtraPriority;
    int MissionIndex;
};

class DialogPOI final : public POIMeaning {
    DESCRIBED(DialogPOI)
    explicit DialogPOI(Ref<DialogConfig> dialog) : Dialog(dialog) {}

    const std::string& TargetPOI() const override { return Dialog->POI.POI; }
    int Priority() const override { return 80000; }
    bool IsSameInLogicAs(const POIMeaning& other) const override;

    Ref<DialogConfig> Dialog;
};

class LoreDialogPOI final : public POIMeaning {
    DESCRIBED(LoreDialogPOI)
    explicit LoreDialogPOI(Ref<DialogConfig> loreDialog) : LoreDialog(loreDialog) {}

    const std::string& TargetPOI() const override { return LoreDialog->POI.POI; }
    int Priority() const override { return 0; }
    bool IsSameInLogicAs(const POIMeaning& other) const override;

    Ref<DialogConfig> LoreDialog;
};

} // namespace game
