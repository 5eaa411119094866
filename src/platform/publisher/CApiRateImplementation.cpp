#include "platform/publisher/CApiRateImplementation.h"

#include "core/Json.h"

void CApiRateImplementation::StartWithDelegate(RateManagerDeleagate* managerDelegate)
{
    manager = managerDelegate;
    Module().CallStatic("StartWithSettings", JsonConvert::SerializeObject(managerDelegate->GetSettings()));
}
