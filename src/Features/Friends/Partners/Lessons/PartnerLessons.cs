using Nelvora.Engine.Scenes;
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

    /// <summary>The page above the popup. The popup itself explains the rest.</summary>
    [Template("PartnersLesson3")]
    public static SceneObject InPopup() => new Lesson(
        new LessonPoint(TutorialIdMap.InvitePartnerFtueStep5, "Here are places for new friends who come by your invitation", "team")
        {
            StepId = TutorialIdMap.InvitePartnerFtueStep5,
            IsTapped = false,
        });

    private static LessonPoint Tapped(string id, string words, string picture) => new(id, words, picture) { StepId = id };
}
