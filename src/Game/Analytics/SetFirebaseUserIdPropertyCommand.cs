using Nelvora.Game.Outside;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Analytics;

/// <summary>From now on the statistics are this player's.</summary>
public sealed class SetFirebaseUserIdPropertyCommand(IUserInfo userInfo, OutsideServices outside)
{
    public void Execute() => outside.Call("analytics", "user id", new { userInfo.UserId });
}
