using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Credentials.Players;

/// <summary>The player's result in a contest: the animal is on the step of its place.</summary>
public sealed class PlaceStage : Component
{
    private const float StepWidth = 460, StepHeight = 264, FigureSize = 310;

    /// <summary>The looks of the first three places, and of all others.</summary>
    private static readonly Look[] Looks = [Winner, Silver, Bronze, Blue];

    private readonly PlayerFigure _player;
    private readonly LocalizedText _placeText = Label("Your place", Number.At(46), 420), _rankText = Label("", Number.At(118), 420);
    private readonly SceneObject _step, _place, _figure, _laurel, _crown = Icon("crown", 124).Top(-82).SceneObject;

    /// <param name="height">The header's height.</param>
    /// <param name="over">The name of an event that ended without a prize. With a prize, the player is shown in a larger celebration instead.</param>
    public PlaceStage(float height, string? over)
    {
        _player = new PlayerFigure(FigureSize, stance: over == null ? Stance.Cheering : Stance.Sulking) { Hat = _crown };
        _place = Group(StepWidth, StepHeight, _placeText.Top(68), _rankText.Bottom(16)).At(0, 0).Off();
        var step = Group(StepWidth, StepHeight, _step = Group(StepWidth, StepHeight).At(0, 0), _place).Bottom(0);
        _figure = Group(FigureSize, FigureSize, _laurel = Icon("laurel", FigureSize * 1.3f).At(0, 6).SceneObject,
            GroundShadow(FigureSize * 0.7f).Bottom(-22), _player.At(0, 0)).Bottom(StepHeight - 26);
        (over == null ? Group(PopupWidth, height, step, _figure) : Header(height, Tag(over, 420, Orange, 84).Whole.Top(96), step, _figure))
            .With(this);
    }

    /// <summary>The animal jumps onto its step, and then its place is shown.</summary>
    public BaseCommand[] Arrival =>
        [Hide(_rankText, _figure), Pause(0.3f), Steps.Show(_figure), ComeFrom(_figure, y: 520, seconds: 0.35f), Pop(_rankText)];

    /// <param name="rank">The player's place, or 0 for a player who never got onto the leaderboard.</param>
    /// <param name="isWon">Whether the place brings a prize: only then it has a laurel, and the first place a crown.</param>
    /// <param name="icon">The player's animal.</param>
    /// <param name="photo">Shown instead of the animal, if the player has one.</param>
    /// <param name="frame">The frame that the player has earned.</param>
    public void Show(int rank, bool isWon, int icon, string? photo, int frame)
    {
        var hasPlace = rank > 0;
        var look = hasPlace ? Looks[Math.Min(rank, Looks.Length) - 1] : Blue;
        while (_step.ChildCount > 0)
            _step.Child(0).DestroyNow();
        _step.Add(PodiumStep(look, StepWidth, StepHeight).Bottom(0));
        if (isWon && rank > 1)
            _player.Stance = Stance.Amazed;
        _player.Show(icon, photo, frame);
        _placeText.SceneObject.Get<Text>()!.Style = Number.On(look).At(48);
        _rankText.SceneObject.Get<Text>()!.Style = Number.On(look).At(118);
        _rankText.SetNonLocalizedText($"{rank}");
        _place.Active = hasPlace;
        _laurel.Active = isWon && rank <= 3;
        _crown.Active = isWon && rank == 1;
    }
}
