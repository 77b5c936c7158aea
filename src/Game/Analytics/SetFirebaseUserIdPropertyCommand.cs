using Nelvora.Core.Contracts;
using Nelvora.Game.Outside;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Analytics;

/// <summary>From now on, the statistics belong to this player, or to nobody if the player objects to tracking.</summary>
public sealed class SetFirebaseUserIdPropertyCommand(IUserInfo userInfo, OutsideServices outside, ICcpaConsentProvider consent) : GameService
{
    public override Task InitializeAsync()
    {
        Listen<CcpaConsentChangedSignal>(Execute);
        return Task.CompletedTask;
    }

    public void Execute() => outside.Report("analytics", "user id", new { UserId = consent.IfAllowed(userInfo.UserId) });
}
