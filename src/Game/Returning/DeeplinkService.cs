using System.Web;
using Core.Analytics;
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Storage;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Rewards.Collectibles;
using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.Returning;

/// <summary>A link like nelvora://welcome?gift=spring brings what is set aside under its id, to each device once.</summary>
public sealed class DeeplinkService(EventMaker events) : ILobbyActionSource
{
    private const string Scheme = "nelvora", Host = "welcome", Gift = "gift";

    /// <summary>The id that the link carries; none if it isn't one for this.</summary>
    public static string? IdIn(string link) =>
        Uri.TryCreate(link, UriKind.Absolute, out var url) && url.Scheme == Scheme && url.Host == Host
            ? HttpUtility.ParseQueryString(url.Query)[Gift] : null;

    /// <summary>The rewards that the player can still get from the link that opened the game.</summary>
    public static List<GiftData> Find(out string id)
    {
        id = IdIn(GameHost.Current.Part<DeviceServices>().EnteredBy) ?? "";
        var config = DeeplinkRewardConfigData.Instance.model;
        return config.isEnabled && config.rewards.TryGetValue(id, out var reward) && PlayerPrefs.Current.GetInt(MarkOf(id)) == 0 ? reward.gifts : [];
    }

    /// <summary>The first thing in the welcome.</summary>
    public int OrderAt(RequestFrom requestFrom) => -20;

    public IEnumerable<IAction> GetActions(RequestFrom requestFrom, int priority) =>
        requestFrom == RequestFrom.SessionStart ? [new RunTaskGameAction(Give, priority)] : [];

    private async Task Give()
    {
        if (Find(out var id) is not { Count: > 0 } gifts)
            return;
        SendWelcomeBackScreenOpen(id);
        await Presents.Open(WelcomeBackScreen.ScreenName, new WelcomeBackScreenArguments(gifts[0]));
        SendWelcomeBackClickedClaimed(id);
        Presents.Grant(gifts, InventoryUpdateReason.Deeplink, () => PlayerPrefs.Current.Set(MarkOf(id), 1));
        if (CollectibleAnimationManager.Instance is { } collectibles)
            await collectibles.PlayClaimAnimation();
    }

    private void SendWelcomeBackScreenOpen(string id) => events.CreateEvent("WelcomeBackScreenOpen").AddParam("welcomebackid", id).Send();
    private void SendWelcomeBackClickedClaimed(string id) => events.CreateEvent("WelcomeBackClickedClaimed").AddParam("welcomebackid", id).Send();
    private static string MarkOf(string id) => $"welcome_{id}";
}
