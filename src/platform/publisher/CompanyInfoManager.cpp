#include "platform/publisher/CompanyInfoManager.h"

#include "engine/SceneObject.h"
#include "platform/native/NativeClass.h"

// The publisher's native module that shows pages such as customer support.
class CApiCompanyInfoImplementation : public Component, public CompanyInfoImplementation
{
public:
    void Initialize() override { Call("Initialize"); }
    void DisplayCustomerSupportPage() override { Call("DisplayCustomerSupportPage"); }
    void DisplayMoreGamesPage() override { Call("DisplayMoreGamesPage"); }
    void DisplayCorporateInfo() override { Call("DisplayCorporateInfo"); }

private:
    static void Call(std::string_view method) { NativeClass("cvcompanyinfo").CallStatic(method); }

    REFLECT(CApiCompanyInfoImplementation)
};

void CompanyInfoManager::OnCreate()
{
    instance = this;
    implementation = Owner()->Add<CApiCompanyInfoImplementation>();
    implementation->Initialize();
}
