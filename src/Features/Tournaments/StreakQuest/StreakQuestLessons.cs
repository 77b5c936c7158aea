/*
 * Builds the three lessons of the first quest, each as a fresh object made by a template method.
 * The first two have a single point each, while the last one walks through three points in the
 * order in which they are passed. These three come from a shared helper.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Lobby.Tutorials.Lessons;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The tutorials of the player's first streak quest: where it is, how to join, and how to read the stalk.</summary>
public static class StreakQuestLessons
{
    [Template("QuestLesson1")]
    public static SceneObject OpenQuest() =>
        new Lesson(new LessonPoint(TutorialIdMap.StreakQuestFtueStep1, "A new quest! Tap to climb the stalk.", "beanLeaf")
        {
            StepId = TutorialIdMap.StreakQuestFtueStep1,
        });

    [Template("QuestLesson2")]
    public static SceneObject Join() =>
        new Lesson(new LessonPoint(TutorialIdMap.StreakQuestFtueStep2, "Each win takes you one leaf up. Join the others!", "star")
        {
            StepId = TutorialIdMap.StreakQuestFtueStep2,
        });

    [Template("QuestLesson3")]
    public static SceneObject ReadStalk() => new Lesson(
        Told(TutorialIdMap.StreakQuestFtueStep3, "This is how far you have climbed.", "star"),
        Told(TutorialIdMap.StreakQuestFtueStep4, "These still climb with you. Whoever loses a level falls.", "team"),
        Told(TutorialIdMap.StreakQuestFtueStep5, "All who reach the cloud share the prize!", "coinPile"));

    /// <summary>
    /// Passes one id both as the point's first argument and as its StepId, so the two can't drift
    /// apart. IsTapped is switched off here, while the first two lessons leave it at its default.
    /// </summary>
    private static LessonPoint Told(string id, string words, string picture) => new(id, words, picture) { StepId = id, IsTapped = false };
}
