using Data.DataBaseNS;
using Levels;
using Modules.OnlineOnlyMode.Service;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.Lives;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>Stands before a bonus level, into which nothing is taken along.</summary>
public sealed class BonusLevelPopUp : PopupViewBase, IPopupDataInitializable<BonusLevelPopupData>
{
    private readonly LocalizedText _title;
    private readonly VanityTokensView _vanityTokens;
    private readonly PreLevelBottomBanner _banner;
    private readonly ScenarioBase playClickedScenario, popupCloseScenario;
    private BonusLevelPopupData? _popupData;
    private IConnectionCheckService? _connectionCheckService;
    private EnsureLevelExistsHandler? _ensureLevelExistsHandler;

    [Template("SinkoraBonusLevelPopUp")]
    public BonusLevelPopUp()
    {
        SceneObject shade, panel, play, tokens, bottom;
        LocalizedText tokenWords, tokenNumber;
        var rewards = new RewardsHolderView { PictureSize = 60, _hideText = true };
        Screen(
            shade = Shade(),
            panel = Popup(_title = PopupTitle(), 1080, OnCloseButtonDown,
                Header(Orange, 560,
                    HolePicture(620, 220).Bottom(50),
                    Icon("coin", 150).At(-240, 40), Icon("coin", 130).At(-110, 130), Icon("coin", 170).At(20, 90), Icon("coin", 130).At(160, 150), Icon("coin", 150).At(260, 30),
                    tokens = Card(Dark, 290, 80,
                        tokenWords = Label("", Words, 112).Left(18), tokenNumber = Label("", Number, 80).Left(130), rewards.Right(14)).Corner(System.Numerics.Vector2.UnitX, 50, 48)),
                Label("It's raining coins!", LargeInk, 820).Top(620),
                play = Button("PLAY", OnPlayButtonDown, width: 640, height: 200).Bottom(80).SceneObject,
                bottom = Group(900, 200).Bottom(-230)))
            .With(this);
        _vanityTokens = new(tokens, tokenWords, tokenNumber, rewards);
        _banner = new(bottom, "BonusLevelPopUp");
        _showScenario = [Meanwhile(Fade(shade, 0.72f)), Pop(panel)];
        playClickedScenario = [Pop(play, 0.15f)];
        popupCloseScenario = [Meanwhile(Fade(shade, 0)), Fade(panel, 0, 0.2f)];
    }

    [Inject]
    public void Construct(IConnectionCheckService? connectionCheck = null, EnsureLevelExistsHandler? levelExists = null) =>
        (_connectionCheckService, _ensureLevelExistsHandler) = (connectionCheck, levelExists);

    [Sample("bonusLevel")]
    public static BonusLevelPopupData Sample() => new(GameState.NORMALSEQUENCE, ButtonLocation.Other, false, GameState.LOBBY, 12);

    public void Initialize(BonusLevelPopupData data)
    {
        _popupData = data;
        _title.SetLocalization("qv_bl_title", "Bonus level");
        _vanityTokens.UpdateVanityTokensDescription(data.WillOpenGameState, data.Level);
        if (data.WillOpenGameState != GameState.DAILYQUEST)
            _banner.Open();
    }

    /// <summary>Among the screens' popups, not above them.</summary>
    public override void SetCanvasOrder(int sortingOrder)
    {
        if (SceneObject.Get<Canvas>() is { } found)
            (found.OverrideSorting, found.Layer, found.Order) = (true, SortingLayers.ScreenSpaceUI, UIContainer.Instance?.GetPopupIncrementedOrder() ?? sortingOrder);
    }

    public void OnPlayButtonDown()
    {
        if (_popupData is not { } data || UIContainer.Instance?.IsStoreActive() == true
            || _connectionCheckService?.ConnectionLostView.TryShowInternetConnectionLostPopup("BonusLevelPopup_OnPlayButtonDown", null) == true
            || _ensureLevelExistsHandler?.EnsureLevelExist(data.WillOpenGameState, PreBoosterPopUp.HandlingMissingLevels) == false)
            return;
        if (LifeSystemData.CanUseLives())
            StartBonusLevel(data).Forget();
        else
            new ShowNoLivesLeftPopupCommand(isOutOfLives: true, OnPlayButtonDown).Execute();
    }

    public void OnCloseButtonDown()
    {
        if (_popupData is { Location: PreBoosterPopUpLocation.FailScreen } data)
            new ReturnToLobbyCommand(data.ButtonLocation, LevelState.LevelFailed).Execute();
        CloseAfter(popupCloseScenario).Forget();
    }

    public override void Close()
    {
        _banner.ClearPreLevelBottomContainer();
        base.Close();
    }

    private Task StartBonusLevel(BonusLevelPopupData data)
    {
        // Until it has closed, another tap must neither begin the level anew nor give it up.
        _popupData = null;
        new PreBoosterPlayOrRestartOrContinueCommand(data.Location, data.WillOpenGameState, data.ButtonLocation, data.IsFromContinue).Execute();
        return CloseAfter(playClickedScenario);
    }

    private async Task CloseAfter(ScenarioBase scenario)
    {
        await scenario.ExecuteCommandsSafe();
        Close();
    }
}
