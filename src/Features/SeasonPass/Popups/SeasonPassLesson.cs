/*
 * Builds the pass's lesson as three points in a fixed order, under the template name
 * "NelvoPassLesson". Each point pairs a step id with the impression id of the same number, so both
 * must change together if steps are moved.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Lobby.Tutorials.Lessons;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

public static class SeasonPassLesson
{
    /// <summary>The first reward, then where the next one comes from, then the road that can be bought.</summary>
    [Template("NelvoPassLesson")]
    public static SceneObject FirstSteps() => new Lesson(
        Point(TutorialIdMap.NelvoPassFtueStep1, TutorialIdMap.NelvoPassFtueImpression1, "Your first reward is here already. Take it!", "gift"),
        Point(
            TutorialIdMap.NelvoPassFtueStep2,
            TutorialIdMap.NelvoPassFtueImpression2,
            "Each level that you win fills this bar. When it is full, the next reward is yours!",
            "shell",
            isTapped: false),
        Point(
            TutorialIdMap.NelvoPassFtueStep3,
            TutorialIdMap.NelvoPassFtueImpression3,
            "The golden road brings a second reward at each step",
            "crown",
            isTapped: false));

    /// <summary>
    /// Points count as tapped unless the caller says otherwise: only the gift step relies on this,
    /// while the bar and the golden road pass false.
    /// </summary>
    private static LessonPoint Point(string id, string impressionId, string words, string picture, bool isTapped = true) =>
        new(id, words, picture) { StepId = id, ImpressionId = impressionId, IsTapped = isTapped };
}
