using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials.Lessons;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>The player's first way through an album. Each thing carries the id of the step that is about it.</summary>
public static class AlbumLessons
{
    [Template("AlbumLesson1")]
    public static SceneObject OpenAlbum() => new Lesson(Tapped(CardsLiveOpConst.TutorialStep1, "Your cards are here. Open your album!", "cards"));

    [Template("AlbumLesson2")]
    public static SceneObject OpenSet() => new Lesson(Tapped(CardsLiveOpConst.TutorialStep2, "Nine cards make a set. Tap it!", "cards"));

    /// <summary>The sets' page says itself what a set pays. With it both steps are done.</summary>
    [Template("AlbumLesson3")]
    public static SceneObject LookAtSet()
    {
        var look = Told(CardsLiveOpConst.TutorialStep3, "", "cards") with { IsInPassing = true };
        return new Lesson(look, look with { StepId = CardsLiveOpConst.TutorialStep4 });
    }

    [Template("AlbumLesson5")]
    public static SceneObject GrandPrize() => new Lesson(Told(CardsLiveOpConst.TutorialStep5, "Fill all the sets to win the grand prize!", "chest"));

    private static LessonPoint Tapped(string id, string words, string picture) => new(id, words, picture) { StepId = id };
    private static LessonPoint Told(string id, string words, string picture) => Tapped(id, words, picture) with { IsTapped = false };
}
