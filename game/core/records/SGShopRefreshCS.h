#pragma once
// The shop's record and its entries that have operations of their own.
#include "twins/activities.h"

template <class T>
class Class;

struct SGShopOneCS : SGShopOneCSData {
    Rec<SGShopOneCS> Clone() const { return Rec<SGShopOneCS>::Make(*this); }
};

struct SGShopRefreshCS : SGShopRefreshCSData {
    Rec<SGShopRefreshCS> Clone() const;  // the shop's goods only, for scripts

    static void Describe(Class<SGShopRefreshCS>& c);
};

struct SGActivityGiftOneCS : SGActivityGiftOneCSData {
    int gift_type() const;  // that of its first gift, 0 without gifts
    void Clean();           // leaves an entry of version 0, which the next start-up removes
};

struct SGActivitySwapOneCS : SGActivitySwapOneCSData {
    void Clean();
};
