#pragma once
// The deployed pet, which fights beside the hero. When it falls it lies for a while and then gets up again.
#include "game/fight/roles/RoleBase.h"

struct ResPetData;

class Pet : public RoleBase {
public:
    static void Describe(Class<Pet>& c);
    Rec<ResPetData> resData;
    std::string resName() const override;

protected:
    void OnInit() override;
    void OnLoadDone() override;
    void OnUpdate() override;
    void DieHp() override;

private:
    Routine WaitForRevive();
};
