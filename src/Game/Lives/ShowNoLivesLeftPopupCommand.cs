using Data.DataBaseNS;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Lives;

/// <summary>Tells when the next life comes. Lives can't be bought yet.</summary>
public sealed class ShowNoLivesLeftPopupCommand
{
    public void Execute() => UIContainer.Instance?.warningNotificationManager.WarnMessageWithOutTranslation(
        $"No lives left. Next life in {TimeSpan.FromSeconds(LifeSystemData.GetTimeLeftForClaimLife()):mm\\:ss}");
}
