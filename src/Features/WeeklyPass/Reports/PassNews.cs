using Nelvora.Game.Analytics;

namespace Nelvora.Features.WeeklyPass.Reports;

/// <summary>The place where the player has opened the offer of the pass.</summary>
public enum NelvoPassPurchasePopUpOpenReason
{
    NelvoPassMainPopUpActivateButton = 0,
    NelvoPassMainPopUpUpgradeButton = 1,
    NelvoPassMainPopUpGift = 2,
    NelvoPassMainPopUpFreeTicket = 3,
    Store = 4,
    FailScreen = 5,
}

/// <summary>An event that shows how far players get in the pass.</summary>
/// <param name="Name">The event's name in reports.</param>
/// <param name="Reason">Where the offer was opened. Only set for events about selling the pass.</param>
public sealed record PassNews(string Name, NelvoPassPurchasePopUpOpenReason? Reason);

public static class NelvoPassStatSender
{
    public static void SendNelvoPassLobbyButtonClickedStat() => Send("OnNelvoPassLobbyIconClick");
    public static void SendNelvoPassMainPopUpOpenedStat() => Send("OnNelvoPassMainPopUpOpened");
    public static void SendNelvoPassEndStat() => Send("OnNelvoPassEnd");
    public static void SendFreePassButtonClicked() => Send("free_pass_clicked");
    public static void SendFreePassActivated() => Send("free_pass_activated");

    public static void SendNelvoPassPurchasePopUpOpenedStat(NelvoPassPurchasePopUpOpenReason reason) =>
        Send("OnNelvoPassPurchaseScreenOpened", reason);
    public static void SendNelvoPassDoublePurchasePopUpOpenedStat(NelvoPassPurchasePopUpOpenReason reason) =>
        Send("OnNelvoPassDoublePurchaseScreenOpened", reason);
    public static void SendPremiumPassPurchasePopUpOpenedStat(NelvoPassPurchasePopUpOpenReason reason) =>
        Send("OnPremiumPassPurchaseScreenOpened", reason);
    public static void SendPremiumPassUpgradePopUpOpenedStat(NelvoPassPurchasePopUpOpenReason reason) =>
        Send("OnPremiumPassUpgradeScreenOpened", reason);

    private static void Send(string name, NelvoPassPurchasePopUpOpenReason? reason = null) =>
        SignalBus.Get<PassNewsSignal>().Invoke(new(name, reason));
}

/// <summary>Reports that the pass's button or one of its popups was shown or pressed.</summary>
/// <param name="Name">What happened.</param>
/// <param name="Action">The player's action, or the question.</param>
/// <param name="Page">The popup's name, if it is one.</param>
public sealed record PassSeen(string Name, string Action, string? Page = null)
{
    public static void Button(string name) => ReportSeen(new(name, name));
    public static void Opened(string page) => ReportSeen(new(SpecialEventReporter.Displayed, "popup_displayed", page));
    public static void Pressed(string page, string action) => ReportSeen(new(SpecialEventReporter.Clicked, action, page));
    public static void Closed(string page) => ReportSeen(new(SpecialEventReporter.Closed, "popup_closed", page));

    private static void ReportSeen(PassSeen seen) => SignalBus.Get<PassSeenSignal>().Invoke(seen);
}

public sealed class PassNewsSignal : Signal<PassNews>;
public sealed class PassSeenSignal : Signal<PassSeen>;
public sealed class PassWeekBegunSignal : Signal;
public sealed class PassWeekJoinedSignal : Signal;

/// <summary>The player has paid, and the store delivers it later.</summary>
public sealed class PassPaidAheadSignal : Signal;
