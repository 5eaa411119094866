#include "platform/publisher/CApiNewsfeedImplementation.h"

#include "core/Json.h"

void CApiNewsfeedImplementation::StartNewsfeed(NewsfeedManagerDeleagate* managerDelegate)
{
    manager = managerDelegate;
    Module().CallStatic("StartNewsfeed", JsonConvert::SerializeObject(managerDelegate->GetSettings()));
}
