using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Lobby.Tutorials.Lessons;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

public static class SeasonPassLesson
{
    /// <summary>The page itself says the rest.</summary>
    [Template("NelvoPassLesson")]
    public static SceneObject FirstSteps() =>
        new Lesson(new LessonPoint(TutorialIdMap.NelvoPassFtueStep1, "Your first reward is here already. Take it!", "gift")
        {
            StepId = TutorialIdMap.NelvoPassFtueStep1,
            ImpressionId = TutorialIdMap.NelvoPassFtueImpression1,
        });
}
