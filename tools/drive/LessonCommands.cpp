#include "DriverCommands.h"

#include "core/TutorialType.h"
#include "screens/Tutorial.h"
#include "screens/TutorialManager.h"

// Commands that show lessons, hints and praise over the running match.

static Tutorial& CurrentTutorial()
{
    Tutorial* tutorial = TutorialManager::Instance()->CachedTutorial();
    return tutorial ? *tutorial : throw DriverError("there is no match");
}

static TutorialType LessonCalled(const std::string& name)
{
    const auto type = EnumFromName<TutorialType>(name);
    return type ? *type : throw DriverError("there is no lesson " + name);
}

static std::string ShowLesson(DriverArguments& arguments)
{
    CurrentTutorial();
    TutorialManager::Instance()->ShowTutorialAnimation(LessonCalled(arguments.Text("NAME")), false);
    return "shown";
}

static std::string ShowHint(DriverArguments& arguments)
{
    CurrentTutorial().ShowTutorialHint(LessonCalled(arguments.Text("NAME")));
    return "shown";
}

static std::string Praise(DriverArguments&)
{
    CurrentTutorial().ShowCongratulations();
    return "praised";
}

static const DriverCommands::Adder commands[] = {
    DriverCommands::Adder({"lesson", "NAME", "shows how to use a kind of weapon: Aiming, Mjolnir...", ShowLesson}),
    DriverCommands::Adder({"hint", "NAME", "shows the bubble that leads to this lesson", ShowHint}),
    DriverCommands::Adder({"praise", "", "shows the banner after a mode's first lesson", Praise}),
};
