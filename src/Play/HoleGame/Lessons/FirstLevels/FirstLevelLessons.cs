/*
 * Builds the views for the lessons of the first levels, each under a template name.
 * HoleGameLevelTutorialFlowController puts the names with a phase together in StartPhase, so the
 * two must change together. The first level's two versions differ in whether goals are explained,
 * while the second level's are the same.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials.Lessons;

namespace Modules.HoleGame.Runtime.Tutorials.View;

/// <summary>The lessons of a new player's first levels. Those called alternative also explain goals and growth.</summary>
public static class FirstLevelLessons
{
    /// <summary>The name with which the level's clock is marked.</summary>
    public const string Clock = "LevelTimer";

    [Template("QV_Tutorial_Main_Flow_Phase_1")]
    public static SceneObject FirstLevel() => new FirstSteps(explainsGoals: false).SceneObject;

    [Template("QV_Alternative_Tutorial_Main_Flow_Phase_1")]
    public static SceneObject FirstLevelWithGoals() => new FirstSteps(explainsGoals: true).SceneObject;

    [Template("QV_Tutorial_Main_Flow_Phase_2")]
    public static SceneObject SecondLevel()
    {
        // One view both receives the end of the lesson and is attached to the result.
        var view = new HoleGameTimeLevelTutorialView();
        return Explain(Clock, "Keep an eye on the clock: win before the time is up!", "timer", view.OnTutorialClick).With(view);
    }

    [Template("QV_Alternative_Tutorial_Main_Flow_Phase_2")]
    public static SceneObject SecondLevelWithGoals() => SecondLevel();

    [Template(HoleGameTutorialConst.BonusLevelTimerTutorialId)]
    public static SceneObject BonusLevel() => new BonusSteps().SceneObject;

    /// <summary>
    /// Phase 3 has no plain name, since its handler is attached only while the updated toggle is
    /// on.
    /// </summary>
    [Template("QV_Alternative_Tutorial_Main_Flow_Phase_3")]
    public static SceneObject Growth()
    {
        var view = new HoleGameSizeIncreaseTutorialView();
        return Explain("", "Your hole has grown: now it takes larger things!", "star", view.OnTutorialClick).With(view);
    }

    private static SceneObject Explain(string thing, string words, string picture, Action done) =>
        new Lesson(new LessonPoint(thing, words, picture) { IsTapped = false, Done = done }).SceneObject;
}
