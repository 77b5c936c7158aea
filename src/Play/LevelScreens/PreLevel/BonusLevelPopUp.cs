/*
 * Offers a bonus level and leads either into it or away from it. The constructor builds the popup
 * and its scenarios, and Initialize stores the data and fills in the texts. OnPlayButtonDown
 * checks whether the level can start and hands over to StartBonusLevel, which runs the start
 * command and closes the popup once the curtain hides it. OnCloseButtonDown fades the popup out,
 * after ordering the return to the lobby if it came from the fail screen. _popupData also serves
 * as a guard: while it is null, the play button does nothing.
 */
using Data.DataBaseNS;
using Levels;
using Modules.OnlineOnlyMode.Service;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.Lives;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>Stands before a bonus level, into which nothing is taken along.</summary>
public sealed class BonusLevelPopUp : PopupViewBase, IPopupDataInitializable<BonusLevelPopupData>
{
    /// <summary>
    /// Other places are measured from it: the token chip starts at 656, overlapping the header by
    /// 34, and the line of text at 768.
    /// </summary>
    private const float HeaderHeight = 690;

    /// <summary>Seconds after which it goes even if no curtain has come.</summary>
    private const float CoveredAfter = 2;

    private readonly LocalizedText _title;
    private readonly VanityTokensView _vanityTokens;
    private readonly PreLevelBottomBanner _banner;
    private readonly ScenarioBase playClickedScenario, popupCloseScenario;
    private BonusLevelPopupData? _popupData;
    private IConnectionCheckService _connectionCheckService = null!;
    private EnsureLevelExistsHandler _ensureLevelExistsHandler = null!;

    [Template("SinkoraBonusLevelPopUp")]
    public BonusLevelPopUp()
    {
        // Declared ahead because they are assigned inside the nested expression below and needed
        // again afterwards, for the tokens, the banner and the scenarios.
        SceneObject shade, panel, play, tokens, bottom;
        LocalizedText tokenWords, tokenNumber;
        var rewards = new RewardsHolderView { PictureSize = 64, _hideText = true };
        Screen(
            shade = Shade(),
            panel = Popup(_title = PopupTitle(), 1144, OnCloseButtonDown,
                Meadow(HeaderHeight,
                    HolePicture(560, 180).Bottom(66), Waving("tiger", 270, -375), Somebody(Stance.Eager, "frog", 270, 375),
                    Coin(150, -290, 60, 0), Coin(140, -150, 150, 0.3f), Coin(190, 0, 50, 0.6f),
                    Coin(140, 150, 165, 0.15f), Coin(150, 290, 70, 0.45f), Twinkles(860, 420).At(0, 40)),
                tokens = LevelFacts.Chip(tokenWords = Hugging(Label("", Words, 0), 150), tokenNumber = Hugging(Label("", Number, 0), 130), rewards)
                    .Top(HeaderHeight - 34),
                Label("Coins everywhere!", LargeInk, 820).Top(HeaderHeight + 78),
                play = Button("PLAY", OnPlayButtonDown, width: 700, height: 194).Bottom(62).SceneObject,
                bottom = Group(PopupWidth, 284).Bottom(-314)))
            .With(this);
        // The middle of the play button above the panel's lower edge: its bottom distance of 62
        // plus half its height of 194 gives 159. Change them together.
        panel.Add(new PlayInPlace(playMiddle: 159));
        _vanityTokens = SceneObject.Add(new VanityTokensView(tokens, tokenWords, tokenNumber, rewards));
        // The group for the banner is 284 high and starts 314 below the panel's lower edge, which
        // leaves a gap of 30 between them.
        _banner = SceneObject.Add(new PreLevelBottomBanner(bottom, "BonusLevelPopUp"));
        _showScenario = [Pop(panel)];
        playClickedScenario = [Pop(play, 0.15f)];
        // The shade fades while the panel does, and the popup is closed only when the scenario has
        // ended.
        popupCloseScenario = [Meanwhile(Fade(shade, 0)), Fade(panel, 0, 0.2f)];
    }

    [Inject]
    public void Construct(IConnectionCheckService connectionCheck, EnsureLevelExistsHandler levelExists) =>
        (_connectionCheckService, _ensureLevelExistsHandler) = (connectionCheck, levelExists);

    [Sample("bonusLevel")]
    public static BonusLevelPopupData Sample() => new(GameState.NORMALSEQUENCE, ButtonLocation.Other, isFromContinue: false, GameState.LOBBY, 12);

    public void Initialize(BonusLevelPopupData data)
    {
        _popupData = data;
        _title.SetLocalization("qv_bl_title", "Bonus level");
        _vanityTokens.UpdateVanityTokensDescription(data.WillOpenGameState, data.Level);
        // A daily quest gets no banner.
        if (data.WillOpenGameState != GameState.DAILYQUEST)
            _banner.Open();
    }

    /// <summary>Places the popup among those of the screens, not above them.</summary>
    public override void SetCanvasOrder(int sortingOrder)
    {
        // Without a canvas of its own the popup leaves the order alone. The given sortingOrder
        // counts only if there is no UIContainer to supply the next one.
        if (SceneObject.Get<Canvas>() is { } found)
            (found.OverrideSorting, found.Layer, found.Order) =
                (true, SortingLayers.ScreenSpaceUI, UIContainer.Instance?.GetPopupIncrementedOrder() ?? sortingOrder);
    }

    public void OnPlayButtonDown()
    {
        // The checks run from left to right and stop at the first that applies, so at most one
        // message appears: an open store ends it silently, a lost connection shows its popup, and
        // only then is the level looked up.
        if (_popupData is not { } data
            || UIContainer.Instance?.IsStoreActive() == true
            || _connectionCheckService.ConnectionLostView.TryShowInternetConnectionLostPopup(
                "BonusLevelPopup_OnPlayButtonDown", onCompleteAction: null)
            || !_ensureLevelExistsHandler.EnsureLevelExist(data.WillOpenGameState, PreBoosterPopUp.ShowMissingLevelError))
            return;
        // Without lives the other popup is shown and this one keeps its data, so the player can
        // press play again afterwards.
        if (LifeSystemData.CanUseLives())
            StartBonusLevel(data).Forget();
        else
            new ShowNoLivesLeftPopupCommand(isOutOfLives: true).Execute();
    }

    public void OnCloseButtonDown()
    {
        // Once play has been pressed, _popupData is null and the pattern fails, so closing can't
        // order a return to the lobby while the level is starting. From other places than the fail
        // screen the popup just closes.
        if (_popupData is { Location: PreBoosterPopUpLocation.FailScreen } data)
            new ReturnToLobbyCommand(data.ButtonLocation, LevelState.LevelFailed).Execute();
        CloseAfter(popupCloseScenario).Forget();
    }

    public override void Close()
    {
        _banner.ClearPreLevelBottomContainer();
        base.Close();
    }

    private async Task StartBonusLevel(BonusLevelPopupData data)
    {
        // Only a start from the lobby waits for the curtain; from elsewhere the popup closes right
        // after the button's animation.
        var hasCurtain = data.Location == PreBoosterPopUpLocation.Lobby;
        // The popup is still open: another tap must neither start the level again nor give it up.
        _popupData = null;
        var covered = new TaskCompletionSource();
        // Must be set up before the command runs, or a signal sent during Execute would be missed.
        // TrySetResult accepts a repeated signal without throwing.
        Listen<EnterLevelCurtainShownSignal>(() => { covered.TrySetResult(); });
        new PreBoosterPlayOrRestartOrContinueCommand(data.Location, data.WillOpenGameState, data.ButtonLocation, data.IsFromContinue).Execute();
        // The curtain may close during this animation. The completed task remembers it, and the
        // wait below then ends at once.
        await playClickedScenario.ExecuteCommandsSafe();
        // Wait until the curtain has closed, or the lobby would flash up.
        if (hasCurtain)
            await Task.WhenAny(covered.Task, Wait.Seconds(CoveredAfter));
        // Closes without popupCloseScenario, since the click animation or the curtain has already
        // covered the end.
        Close();
    }

    private static SceneObject Coin(float size, float x, float y, float phase)
    {
        var coin = Icon("coin", size).At(0, 0).SceneObject;
        coin.Add(new Floating(9, 2.8f, swing: 4, phase: phase));
        // The outer group holds the position while the coin floats inside it, so the motion
        // doesn't disturb the layout.
        return Group(size, size, coin).At(x, y);
    }

    private async Task CloseAfter(ScenarioBase scenario)
    {
        await scenario.ExecuteCommandsSafe();
        Close();
    }
}
