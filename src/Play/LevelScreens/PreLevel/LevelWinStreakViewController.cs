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

/// <summary>Shows before a level how many gifts the streak brings into it, and how many the next wins would bring. A tap explains it.</summary>
public sealed class LevelWinStreakViewController : Component
{
    public const float Height = 128;

    private const int FirstActivationStep = 1;
    private const float Width = 896, StepWidth = 136, StepHeight = 104, StepGap = 12, WordsPlace = 132;

    private readonly SceneObject _steps;
    private readonly Image _picture;
    private readonly LocalizedText _locked = Label("", QuietInk, 400, align: 1), _name = Folding(Label("Lucky start", LargeInk.At(56), 0, align: -1), Height - 12);
    private int _reached;
    private bool _isExplained;

    public LevelWinStreakViewController() =>
        Pressable(Card(Cream, Width, Height,
                (_picture = Icon("gift", 92)).Left(22), _name.Left(WordsPlace), _locked.Right(30).Whole, _steps = Row(StepGap).Right(24)),
            "lucky start", OnInfoClick).SceneObject.With(new TutorialObject(TutorialIdMap.LevelWinStreak)).With(this);

    /// <summary>It has gifts for this level, loses them now, or is about to be explained.</summary>
    public bool Matters => _reached > 0 || _isExplained;

    /// <param name="isRestartScreen">The last attempt has just ended the streak.</param>
    public bool TryActivate(ILevelWinStreakService? service, bool isRestartScreen)
    {
        if (service?.GetFeatureActiveState() != true)
            return SceneObject.Active = false;
        _locked.Whole.Active = !service.GetFeatureUnlockedState();
        SceneObject.Active = true;
        _steps.Active = !_locked.Whole.Active;
        _picture.IsGrey = _locked.Whole.Active;
        if (_locked.Whole.Active)
            _locked.SetLocalization("booster_locked_button", "Unlocks at level {0}", service.FeatureUnlockLevel);
        var isLost = isRestartScreen && service.HasRewardsToLoose();
        _isExplained = _steps.Active && !service.HasTutorialBeenShown();
        if (!isLost && _isExplained && service.GetCurrentStep() == 0)
            service.SetStep(FirstActivationStep);
        ShowSteps(service, _reached = isLost ? service.InitialProgress : service.GetCurrentStep());
        if (isLost)
            LoseSteps(service);
        return true;
    }

    public void Deactivate() => SceneObject.Active = false;

    private void ShowSteps(ILevelWinStreakService service, int reached)
    {
        while (_steps.ChildCount > 0)
            _steps.Child(0).DestroyNow();
        var steps = service.GetStepRewards();
        var room = Width - WordsPlace - (_steps.Active ? steps.Count * (StepWidth + StepGap) + 40 : 440);
        Placing.RectOf(_name).SizeDelta = Placing.RectOf(_name).SizeDelta with { X = room };
        _name.Left(WordsPlace);
        foreach (var (i, step) in steps.Index())
        {
            var isNow = i == reached - 1;
            var place = Card(isNow ? Gold : Sky, StepWidth, StepHeight, Presents(step));
            if (i < reached)
                place.Add(Icon("check", 44).Corner(Vector2.One, -14, -14));
            _steps.Add(place);
        }
    }

    /// <summary>Each has its picture; those of one kind stand below each other.</summary>
    private static SceneObject Presents(LevelWinStreakStep step)
    {
        PreBoosterKind[][] kinds = [.. step.PreBoosters.GroupBy(static kind => kind).Select(static same => same.ToArray())];
        if (kinds.Length == 0)
            return Group(0, 0);
        var size = MathF.Min(58, MathF.Min((StepWidth - 16) / kinds.Length, (StepHeight - 12) / kinds.Max(static same => same.Length)));
        return Row(0, [.. kinds.Select(same => Column(0, [.. same.Select(kind => Icon(GiftPictures.Of(kind), size).SceneObject)]))]).At(0, 0);
    }

    /// <summary>What is still locked tells its level itself.</summary>
    private void OnInfoClick()
    {
        if (!_locked.Whole.Active)
            UIContainer.Instance?.screenManager?.OpenScreen("LevelWinStreakInfoPopUp");
    }

    private void LoseSteps(ILevelWinStreakService service)
    {
        ScenarioBase loss = [Wait(0.8f), Call(() => ShowSteps(service, 0)), Pulse(_steps, 0.94f)];
        loss.ExecuteSafe();
    }
}
