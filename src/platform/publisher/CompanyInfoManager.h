#pragma once

#include "engine/Component.h"

// The publisher's pages about itself. By default, nothing opens.
class CompanyInfoImplementation
{
public:
    virtual ~CompanyInfoImplementation() = default;
    virtual void Initialize() {}
    virtual void DisplayCustomerSupportPage() {}
    virtual void DisplayMoreGamesPage() {}
    virtual void DisplayCorporateInfo() {}
};

class FakeCompanyInfoImplementation : public CompanyInfoImplementation
{
};

class CompanyInfoManager : public Component
{
public:
    static CompanyInfoManager* Instance() { return instance; }

    void OnCreate() override;

    void DisplayCustomerSupportPage() { implementation->DisplayCustomerSupportPage(); }
    void DisplayMoreGamesPage() { implementation->DisplayMoreGamesPage(); }
    void DisplayCorporateInfo() { implementation->DisplayCorporateInfo(); }

private:
    static inline Ref<CompanyInfoManager> instance;

    Ref<CompanyInfoImplementation> implementation;

    REFLECT(CompanyInfoManager)
};
