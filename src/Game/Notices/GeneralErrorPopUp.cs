using Nelvora.Core;
using Nelvora.Game.Analytics;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Quillfen.Nelvora.Rewards.Runtime.Modules.Rewards.Runtime.Signals;

namespace UI.PopUpNs;

public enum SomethingWentWrongPopUpType { DailyPuzzle, CCPA, InviteFriends, PlayButton, PreBoosterPlayButton, SeasonalAlbumPackFailed, BrokenLevel }

public sealed class GenericErrorPopUpArguments(Action? onCompleteAction, SomethingWentWrongPopUpType type) : ScreenArguments(onCompleteAction)
{
    public SomethingWentWrongPopUpType type { get; } = type;

    /// <summary>Details that the error's type alone doesn't give.</summary>
    public string? Message { get; init; }
}

/// <summary>Tells the player that something went wrong, above everything that runs.</summary>
[ScreenPlace(IsSystemPopup = true)]
public sealed partial class GeneralErrorPopUp : PopUp
{
    private const float DailyPuzzleDarkness = 0.95f;
    private const string NoConsent = "OneTrustSDK_is_not_initialised", NoData = "failed_fetching_data";

    private GenericErrorPopUpArguments? genericErrorPopUpArguments;
    private IAppCycleAnalyticsService _analytics = null!;

    [Inject]
    public void Construct(IAppCycleAnalyticsService analytics) => _analytics = analytics;

    public static void ShowError(SomethingWentWrongPopUpType type) =>
        UIContainer.Instance?.screenManager?.OpenScreen("GeneralErrorPopUp", new GenericErrorPopUpArguments(onCompleteAction: null, type));

    public override string GetName() => "GeneralErrorPopUp";

    public override void Activate(ScreenArguments? screenArguments)
    {
        genericErrorPopUpArguments = (GenericErrorPopUpArguments?)screenArguments;
        base.Activate(screenArguments);
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.WeakConnectionPopup;
        var message = genericErrorPopUpArguments switch
        {
            { Message: { } known } => known,
            { type: SomethingWentWrongPopUpType.BrokenLevel } => "This level is damaged. We will mend it soon.",
            _ => "Something went wrong. Please try again.",
        };
        _message.SetLocalization(message, message);
        switch (genericErrorPopUpArguments?.type)
        {
            case SomethingWentWrongPopUpType.DailyPuzzle:
                sequence!.Insert(animData.BackGroundFadeInStartPosition,
                    DarkenOver(animData.BackGroundAlpha, DailyPuzzleDarkness, animData.BackGroundFadeInDuration));
                Report("error_popup_view", NoData, GameState.DAILYQUEST);
                break;
            case SomethingWentWrongPopUpType.CCPA:
                Report("error_popup_view", NoConsent, GameState.NOTINITIALIZED);
                break;
            case SomethingWentWrongPopUpType.SeasonalAlbumPackFailed:
                SignalBus.Get<RewardClaimFailedPopupViewSignal>().Invoke(genericErrorPopUpArguments.ExtraParams);
                break;
            case { } other:
                Report("error_popup_view", $"{other}", GameState.NOTINITIALIZED);
                break;
        }
    }

    public void OnOkButtonClick() => OnCloseButtonDown("ok");
    public void OnCloseButtonClick() => OnCloseButtonDown("x");

    public void OnCloseButtonDown(string buttonName)
    {
        var arguments = genericErrorPopUpArguments;
        if (arguments?.type == SomethingWentWrongPopUpType.SeasonalAlbumPackFailed)
        {
            arguments.ExtraParams ??= [];
            arguments.ExtraParams["clicked_button"] = buttonName;
            SignalBus.Get<RewardClaimFailedPopupClosedSignal>().Invoke(arguments.ExtraParams);
        }
        else if (arguments?.type == SomethingWentWrongPopUpType.CCPA)
            Report("error_popup_closed", NoConsent, GameState.NOTINITIALIZED);
        else if (arguments?.type == SomethingWentWrongPopUpType.DailyPuzzle)
            Report("error_popup_closed", NoData, GameState.DAILYQUEST);
        Close();
        arguments?.onCompleteAction?.Invoke();
    }

    private void Report(string eventName, string reason, GameState state) =>
        _analytics.SendSomethingWentWrongAnalytics(eventName, reason, state);
}
