using System.Numerics;
using Modules.Gift.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Widgets;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>
/// Shows the streak's gifts for the next level, above the boosters that the player can choose. A tap explains them,
/// and shows what the next wins would give.
/// </summary>
public sealed class LevelWinStreakViewController : Component
{
    public const float Height = 104;

    private const int FirstActivationStep = 1;
    private const float Width = 896, PresentSize = 66, BetweenPresents = 10, WordsPlace = 104, Margin = 10, LockWidth = 500, LockWords = 384;

    private readonly SceneObject _presents;
    private readonly Image _picture;
    private readonly LocalizedText _name = Folding(Label("Lucky start", LargeInk.At(52), 0, align: -1), Height - Margin);
    private int _reached;
    private bool _isLocked, _isExplained;

    public LevelWinStreakViewController() =>
        Pressable(Group(Width, Height, Ground(),
                (_picture = Icon("gift", 88)).Left(4), _name.Left(WordsPlace), _presents = Group(0, 0).Right(0)),
            "lucky start", OnInfoClick).SceneObject.With(new TutorialObject(TutorialIdMap.LevelWinStreak)).With(this);

    /// <summary>A ground in the popup's own colour. It only becomes visible when a lesson lifts the row out of the dark.</summary>
    private static SceneObject Ground()
    {
        var ground = Group(0, 0, Group(0, 0).Fill().With(new Image { Tint = Cream.Bottom })).Fill();
        ground.Add(new Mask { Radius = 36 });
        return ground;
    }

    /// <summary>True if the streak has gifts for this level, is just losing them, or is about to be explained.</summary>
    public bool Matters => _reached > 0 || _isExplained;

    /// <param name="isRestartScreen">The last attempt has just ended the streak.</param>
    public bool TryActivate(ILevelWinStreakService? service, bool isRestartScreen)
    {
        if (service?.GetFeatureActiveState() != true)
            return SceneObject.Active = false;
        SceneObject.Active = true;
        _picture.IsGrey = _isLocked = !service.GetFeatureUnlockedState();
        var isLost = isRestartScreen && service.HasRewardsToLoose();
        _isExplained = !_isLocked && !service.HasTutorialBeenShown();
        if (!isLost && _isExplained && service.GetCurrentStep() == 0)
            service.SetStep(FirstActivationStep);
        ShowStep(service, _reached = isLost ? service.InitialProgress : service.GetCurrentStep());
        if (isLost)
            LoseStep(service);
        return true;
    }

    public void Deactivate() => SceneObject.Active = false;

    private void ShowStep(ILevelWinStreakService service, int reached)
    {
        while (_presents.ChildCount > 0)
            _presents.Child(0).DestroyNow();
        var card = _isLocked ? Lock(service.FeatureUnlockLevel) : Presents(service.GetStepRewards(), reached);
        var width = Placing.RectOf(card).Size.X;
        _presents.Add(card.Right(0));
        var room = Width - WordsPlace - Margin - width;
        Placing.RectOf(_name).SizeDelta = Placing.RectOf(_name).SizeDelta with { X = room };
        _name.Left(WordsPlace);
    }

    /// <summary>Without the presents: the boosters below look alike, and may be free already.</summary>
    private static SceneObject Lock(int level)
    {
        var words = Label("", Ink, LockWords);
        words.SetLocalization("booster_locked_button", "Unlocks at level {0}", level);
        return Card(Lilac, LockWidth, Height - Margin, Row(Margin, Icon("lock", 62), Hugging(words, LockWords)).At(0, 0));
    }

    /// <summary>
    /// One picture for each, since a number on a booster tells how many the player has. Without a win one sees in grey what the first would bring.
    /// </summary>
    private static SceneObject Presents(IReadOnlyList<LevelWinStreakStep> steps, int reached)
    {
        var (presents, isWon) = (steps.Count == 0 ? [] : steps[Math.Clamp(reached, 1, steps.Count) - 1].PreBoosters, reached > 0);
        var width = presents.Count * (PresentSize + BetweenPresents) + 5 * BetweenPresents;
        var card = Card(isWon ? Gold : Sky, width, Height - Margin, Row(BetweenPresents, [.. presents.Select(Present)]).At(-BetweenPresents, 0));
        // As on a booster that the player has chosen.
        return isWon ? card.Add(Icon("check", 64).Corner(Vector2.One, -22, -20).SceneObject) : card;

        SceneObject Present(PreBoosterKind kind)
        {
            var picture = Icon(GiftPictures.Of(kind), PresentSize);
            picture.IsGrey = !isWon;
            return picture.SceneObject;
        }
    }

    /// <summary>While the streak is locked, its own text says at which level it opens.</summary>
    private void OnInfoClick()
    {
        if (!_isLocked)
            UIContainer.Instance?.screenManager?.OpenScreen("LevelWinStreakInfoPopUp");
    }

    private void LoseStep(ILevelWinStreakService service)
    {
        ScenarioBase loss = [Wait(0.8f), Call(() => ShowStep(service, 0)), Pulse(_presents, 0.94f)];
        loss.ExecuteSafe();
    }
}
