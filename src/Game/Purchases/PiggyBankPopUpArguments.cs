using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Purchases;

/// <param name="requestFrom">What has opened the popup.</param>
/// <param name="forced">True if the player didn't ask for it.</param>
public sealed class PiggyBankPopUpArguments(RequestFrom requestFrom, bool forced, Action? onCompleteAction = null) : ScreenArguments(onCompleteAction)
{
    public const string ScreenName = "PiggyBankPopUp";

    public RequestFrom RequestFrom => requestFrom;
    public bool Forced => forced;
}
