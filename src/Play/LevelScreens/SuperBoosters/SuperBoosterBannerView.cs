using Modules.SuperBooster;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.SuperBoosters;

/// <summary>Shows before a level how far the super booster is charged, and animates what has changed since the last time.</summary>
public sealed class SuperBoosterBannerView : GameView
{
    public const float Height = 116;
    private const float Width = 896;

    private readonly SceneObject _usual, _masters, _hard, _superHard, _shoe, _lock;
    private readonly LocalizedText _words;
    private readonly StepBar _bar;
    private readonly ScenarioBase activatedScenario;
    private SuperboosterService? _booster;
    private IPopupService? _popups;
    private bool shouldShowActivatedScenario, shouldShowDeactivatedScenario;

    public SuperBoosterBannerView()
    {
        Group(Width, Height,
            Group(
                Width, Height, _usual = Card(Sky, Width, Height), _masters = Card(Orange, Width, Height),
                _hard = Card(Gold, Width, Height), _superHard = Card(Orange, Width, Height)),
            _shoe = Icon("wingedShoe", 92).Left(22).SceneObject, _lock = Icon("lock", 56).Left(76, -24).SceneObject,
            _words = Label("", Ink, 600, align: -1).Left(132),
            (_bar = new StepBar(600, 58)).Left(132),
            IconButton("info", OnInfoButtonClicked, Blue, 112).Right(22))
            .With(this);
        _bar.SceneObject.Add(new TutorialObject(TutorialIdMap.SuperBoosterInfo));
        activatedScenario = [Meanwhile(Pop(_shoe)), Pop(_words)];
    }

    /// <summary>True if the booster was won or lost since the last time, or is about to be explained.</summary>
    public bool IsNew => shouldShowActivatedScenario || shouldShowDeactivatedScenario
        || (_booster?.IsFeatureActiveAndUnlocked() == true && !_booster.Handler.GetTutorialState(TutorialIdMap.SuperBoosterInfo));

    [Inject]
    public void Construct(SuperboosterService booster, IPopupService popups) => (_booster, _popups) = (booster, popups);

    /// <returns>Whether there is anything to see.</returns>
    public bool Initialize(LevelDifficulty levelDifficulty, bool isInMasters)
    {
        if (_booster is not { Handler: var handler })
            return Whole.Active = false;
        var isUsual = levelDifficulty is not (LevelDifficulty.Hard or LevelDifficulty.SuperHard);
        _usual.Active = isUsual && !isInMasters;
        _masters.Active = isUsual && isInMasters;
        _hard.Active = levelDifficulty == LevelDifficulty.Hard;
        _superHard.Active = levelDifficulty == LevelDifficulty.SuperHard;
        var wins = handler.GetAccumulationData();
        _bar.Whole.Active = handler.State == SuperBoosterStateKind.AccumulatingState;
        _words.Whole.Active = handler.State != SuperBoosterStateKind.AccumulatingState;
        _lock.Active = handler.State == SuperBoosterStateKind.LockedState;
        switch (handler.State)
        {
            case SuperBoosterStateKind.FeatureNotActiveState:
                return Whole.Active = false;
            case SuperBoosterStateKind.LockedState:
                _words.SetLocalization("qv_superbooster_unlock", "Unlock at Level {0}", handler.GetUnlockLevel());
                return Whole.Active = handler.ShouldShowLockedState();
            case SuperBoosterStateKind.ActiveState:
                _words.SetLocalization("sb_feature_popup_body_active", "Activated!");
                break;
            case SuperBoosterStateKind.AccumulatingState when shouldShowDeactivatedScenario:
                _bar.Move(wins.MaxStreak, 0, wins.MaxStreak, 1).Forget();
                break;
            case SuperBoosterStateKind.AccumulatingState:
                _bar.Show(wins.Streak, wins.MaxStreak);
                break;
        }
        Whole.Active = true;
        if (shouldShowActivatedScenario)
            activatedScenario.ExecuteSafe();
        shouldShowActivatedScenario = false;
        shouldShowDeactivatedScenario = false;
        return true;
    }

    protected override void OnWake() => Listen<SuperBoosterEnabledSignal>(OnEnabled);

    private void OnEnabled(SuperBoosterEnabledSignal.Payload news)
    {
        shouldShowActivatedScenario = news.IsEnabled;
        shouldShowDeactivatedScenario = !news.IsEnabled;
    }

    private void OnInfoButtonClicked()
    {
        SignalBus.Get<FeatureInfoPopupClickSignal>().Invoke(SuperBoosterConsts.SuperChameleon);
        _popups?.ShowAsync(
            new AddressableAsset(SuperBoosterInfoPopup.Address), new SuperBoosterInfoPopupData(_booster!.GetAccumulationData().MaxStreak))
            .Forget();
    }
}
