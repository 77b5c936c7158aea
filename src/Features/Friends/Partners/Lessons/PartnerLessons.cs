/*
 * Builds the tutorial's three pages from lesson points, each made by Tapped or Told from a step
 * id, a text and a picture.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Lobby.Tutorials.Lessons;

namespace Modules.InvitePartner.Tutorial;

/// <summary>The pages of the tutorial that leads to the partners. Each part has the id of its step.</summary>
public static class PartnerLessons
{
    [Template("PartnersLesson1")]
    public static SceneObject InLobby() =>
        new Lesson(Tapped(TutorialIdMap.InvitePartnerFtueStep1, "Play with a friend, and both of you win more. Open the menu!", "menu"));

    [Template("PartnersLesson2")]
    public static SceneObject InMenu() => new Lesson(Tapped(TutorialIdMap.InvitePartnerFtueStep2, "Your partners are here", "heart"));

    /// <summary>
    /// Three points share this page, so the five steps need only three pages. Their order is the
    /// order of steps 3 to 5.
    /// </summary>
    [Template("PartnersLesson3")]
    public static SceneObject InPopup() => new Lesson(
        Told(TutorialIdMap.InvitePartnerFtueStep3, "Here are places for new friends who come by your invitation", "team"),
        Told(TutorialIdMap.InvitePartnerFtueStep4, "When your friend reaches one of these levels…", "flag"),
        Told(TutorialIdMap.InvitePartnerFtueStep5, "…you take the prize below it!", "gift"));

    private static LessonPoint Tapped(string id, string words, string picture) => new(id, words, picture) { StepId = id };
    /// <summary>
    /// Starts from Tapped, so the step id is set in one place, and only turns IsTapped off in a
    /// copy.
    /// </summary>
    private static LessonPoint Told(string id, string words, string picture) => Tapped(id, words, picture) with { IsTapped = false };
}
