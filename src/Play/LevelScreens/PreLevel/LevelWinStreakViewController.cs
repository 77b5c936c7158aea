using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Widgets;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>Shows before a level what the streak brings into it. A tap explains it.</summary>
public sealed class LevelWinStreakViewController : Component
{
    private const int FirstActivationStep = 1;

    private readonly RewardStrip _strip = RewardStrip(828);
    private readonly LocalizedText _locked = Tag("", 460, Violet);
    private Prize[] _steps = [];

    public LevelWinStreakViewController() =>
        Pressable(Group(828, 172, _strip.SceneObject, Touchable(Tag("Lucky start", 290).Whole).Top(-40), _locked.Bottom(-40).Whole), "lucky start", OnInfoClick)
            .SceneObject.With(new TutorialObject(TutorialIdMap.LevelWinStreak)).With(this);

    /// <param name="isRestartScreen">The last attempt has just ended the streak.</param>
    public bool TryActivate(ILevelWinStreakService? service, bool isRestartScreen)
    {
        SceneObject.Active = service?.GetFeatureActiveState() == true;
        if (!SceneObject.Active)
            return false;
        // Different things wait at each step: a picture of one of them would promise so many of that.
        _steps = [.. service!.GetStepRewards().Select(static step => new Prize("gift", $"x{step.PreBoosters.Count}"))];
        _locked.Whole.Active = !service.GetFeatureUnlockedState();
        if (_locked.Whole.Active)
            _locked.SetLocalization("booster_locked_button", "Unlocks at level {0}", service.FeatureUnlockLevel);
        var isLost = isRestartScreen && service.HasRewardsToLoose();
        if (!isLost && !service.HasTutorialBeenShown() && service.GetCurrentStep() == 0)
            service.SetStep(FirstActivationStep);
        _strip.Show(_steps, isLost ? service.InitialProgress : service.GetCurrentStep());
        if (isLost)
            LoseSteps();
        return true;
    }

    public void Deactivate() => SceneObject.Active = false;

    /// <summary>What is still locked tells its level itself.</summary>
    private void OnInfoClick()
    {
        if (!_locked.Whole.Active)
            UIContainer.Instance?.screenManager?.OpenScreen("LevelWinStreakInfoPopUp");
    }

    private void LoseSteps()
    {
        ScenarioBase loss = [Wait(0.8f), Call(() => _strip.Show(_steps, 0)), Pulse(_strip.SceneObject, 0.94f)];
        loss.ExecuteSafe();
    }
}
