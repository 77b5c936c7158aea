using Nelvora.Core.Contracts;
using Nelvora.Game.Outside;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Analytics;

/// <summary>From now on the statistics are this player's, or nobody's if he objects to being counted.</summary>
public sealed class SetFirebaseUserIdPropertyCommand(IUserInfo userInfo, OutsideServices outside, ICcpaConsentProvider consent)
{
    public void Execute() => outside.Call("analytics", "user id", new { UserId = consent.IfAllowed(userInfo.UserId) });
}
