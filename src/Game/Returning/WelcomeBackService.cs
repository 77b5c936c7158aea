using Modules.Gift.Scripts;
using Modules.WelcomeBack.Scripts.Data;

namespace Nelvora.Game.Returning;

/// <summary>A present for players who stayed away for long.</summary>
public sealed class WelcomeBackService(ITimeProvider time)
{
    private static WelcomeBackConfigDataModel Config => WelcomeBackConfigData.Instance.model;

    private static DateTime LastSession => WelcomeBackData.Instance.model.lastLocalSessionDateTime;
    private DateTime Now => time.ServerTimeDate;

    /// <summary>
    /// The first session ever isn't a return, and neither is one before the last. The backend returns no date as the first of its own.
    /// </summary>
    public bool ShouldShowPopUp() =>
        Config.isActive && LastSession > DateTime.UnixEpoch && Now != DateTime.MinValue
        && (int)(Now - LastSession).TotalMinutes is >= 0 and var away && away > Config.churnedForNMinutes;

    /// <summary>Called once at each start, which from now on counts as the player's last visit, with or without a present.</summary>
    public Task Greet()
    {
        var isDue = ShouldShowPopUp();
        Presents.Grant(isDue ? Config.giftDataList : [], InventoryUpdateReason.WelcomeBack, SaveLastLocalSessionDateTime);
        return isDue ? Presents.Open(WelcomeBackPopUp.ScreenName, new WelcomeBackPopUpArguments(Config.giftDataList)) : Task.CompletedTask;
    }

    private void SaveLastLocalSessionDateTime()
    {
        WelcomeBackData.Instance.model.lastLocalSessionDateTime = Now;
        WelcomeBackData.SaveData();
    }
}
