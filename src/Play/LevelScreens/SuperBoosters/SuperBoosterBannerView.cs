/*
 * Shows the super booster's state in a strip: a lock with the level that opens it, or a bar of
 * wins. The constructor builds all variants on top of one another, Construct supplies the
 * services, and Initialize then makes the fitting variants visible. When the booster is switched
 * on or off, OnEnabled just sets flags. The next Initialize that gets to its end plays the change
 * and clears them.
 */
using Modules.SuperBooster;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core;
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
    private const float Width = 896, BarWidth = 336, Margin = 26, PictureSize = 88;

    /// <summary>
    /// The first four are cards in the same place. Initialize activates exactly one of them: hard
    /// and super hard levels have their own, and in the others isInMasters chooses between _masters
    /// and _usual.
    /// </summary>
    private readonly SceneObject _usual, _masters, _hard, _superHard, _shoe, _lock;
    private readonly LocalizedText _words = Label("", Ink, BarWidth);
    private readonly StepBar _bar;
    private readonly ScenarioBase activatedScenario;
    private SuperboosterService _booster = null!;
    private IPopupService _popups = null!;
    /// <summary>
    /// OnEnabled sets these to opposite values, so they are never both true. After several signals
    /// the last one counts.
    /// </summary>
    private bool shouldShowActivatedScenario, shouldShowDeactivatedScenario;

    public SuperBoosterBannerView()
    {
        // The name gets what the bar, the picture and four margins leave: 896 - 336 - 88 - 104 =
        // 368.
        var name = Folding(Label("Super booster", Ink, Width - BarWidth - PictureSize - 4 * Margin, align: -1), Height - Margin);
        Pressable(Group(Width, Height,
            Group(
                Width, Height, _usual = Card(Cream, Width, Height), _masters = Card(Sky, Width, Height),
                _hard = Card(Cream, Width, Height), _superHard = Card(Lilac, Width, Height)),
            _shoe = Icon("wingedShoe", PictureSize).Left(Margin).SceneObject, _lock = Icon("lock", 52).Left(Margin + 52, -24).SceneObject,
            name.Left(2 * Margin + PictureSize), _words.Right(Margin), (_bar = new StepBar(BarWidth, 62)).Right(Margin)), "info", OnInfoButtonClicked)
            .SceneObject.With(this);
        _bar.SceneObject.Add(new TutorialObject(TutorialIdMap.SuperBoosterInfo));
        activatedScenario = [Meanwhile(Pop(_shoe)), Pop(_bar)];
    }

    [Inject]
    public void Construct(SuperboosterService booster, IPopupService popups) => (_booster, _popups) = (booster, popups);

    /// <returns>Whether there is anything to see.</returns>
    public bool Initialize(LevelDifficulty levelDifficulty, bool isInMasters)
    {
        // Without a booster, as before Construct, the banner hides. The value of the assignment is
        // also the result, here and in the returns below.
        if (_booster is not { Handler: var handler })
            return Whole.Active = false;
        var isUsual = levelDifficulty is not (LevelDifficulty.Hard or LevelDifficulty.SuperHard);
        _usual.Active = isUsual && !isInMasters;
        _masters.Active = isUsual && isInMasters;
        _hard.Active = levelDifficulty == LevelDifficulty.Hard;
        _superHard.Active = levelDifficulty == LevelDifficulty.SuperHard;
        var wins = handler.GetAccumulationData();
        // The words and the bar stand at the same right margin, so one must be hidden whenever the
        // other is seen.
        _lock.Active = _words.Whole.Active = handler.State == SuperBoosterStateKind.LockedState;
        _bar.Whole.Active = !_lock.Active;
        switch (handler.State)
        {
            // This case and the locked one return early and so skip the clearing below: a waiting
            // flag is kept for a later call.
            case SuperBoosterStateKind.FeatureNotActiveState:
                return Whole.Active = false;
            case SuperBoosterStateKind.LockedState:
                _words.SetLocalization("qv_superbooster_unlock", "Unlock at Level {0}", handler.GetUnlockLevel());
                return Whole.Active = handler.ShouldShowLockedState();
            case SuperBoosterStateKind.ActiveState:
                // The bar is full in this state, whatever Streak says.
                _bar.Show(wins.MaxStreak, wins.MaxStreak);
                break;
            // Must stand before the case without a condition, which would catch this one too. The
            // bar runs from full down to 0 to show the loss.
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
        // Cleared once used, so that opening the banner again without a new signal shows the state
        // without the animation.
        shouldShowActivatedScenario = false;
        shouldShowDeactivatedScenario = false;
        return true;
    }

    /// <summary>
    /// Fills the banner without asking the booster, so it works before Construct. It has to set all
    /// the parts that Initialize would otherwise choose.
    /// </summary>
    internal void ShowExample(int wins, int needed)
    {
        Whole.Active = _usual.Active = true;
        _masters.Active = _hard.Active = _superHard.Active = _lock.Active = _words.Whole.Active = false;
        _bar.Show(wins, needed);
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
        // The info popup gets the number of wins needed, not those already won. Nothing here waits
        // for it to open.
        _popups.ShowAsync(
            new AddressableAsset(SuperBoosterInfoPopup.Address), new SuperBoosterInfoPopupData(_booster.GetAccumulationData().MaxStreak))
            .Forget();
    }
}
