/*
 * Finds the first theme among the gifts of the claimed chest; without arguments or a theme, the id
 * is 0.
 */
using Data;
using Modules.Gift.Scripts;

namespace Modules.UI.Chest.Scripts;

public partial class ChestClaimScreen
{
    public bool IsThemeClaim() => chestClaimScreenArguments?.giftDatas.Exists(IsTheme) == true;
    public int GetThemeId() => chestClaimScreenArguments?.giftDatas.Find(IsTheme)?.type ?? 0;
    private static bool IsTheme(GiftData gift) => gift.giftType == GiftType.Theme;
}
