using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials.Lessons;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>The player's first way through an album. Each thing carries the id of the step that is about it.</summary>
public static class AlbumLessons
{
    [Template("AlbumLesson1")]
    public static SceneObject OpenAlbum() => new Lesson(Tapped(CardsLiveOpConst.TutorialStep1, "Your cards are here. Open your album!", "cards") with { CanBeLeft = true });

    [Template("AlbumLesson2")]
    public static SceneObject OpenSet() => new Lesson(Tapped(CardsLiveOpConst.TutorialStep2, "Nine cards make a set. Tap it!", "cards"));

    [Template("AlbumLesson3")]
    public static SceneObject SetRewards() => new Lesson(Tapped(CardsLiveOpConst.TutorialStep3, "Find all nine, and this is yours!", "gift") with { IsTapped = false });

    private static LessonPoint Tapped(string id, string words, string picture) => new(id, words, picture) { StepId = id };
}
