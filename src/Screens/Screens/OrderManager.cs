/*
 * Gives each screen a higher order than the one before from the same manager, so the latest lies
 * in front. Screens and popups count separately.
 */
namespace Nelvora.Game.Screens;

/// <summary>Hands out one range of sorting orders; it only grows until all screens are closed.</summary>
public abstract class OrderManager
{
    protected int currentOrder;

    public abstract void SetSortOrder(Screen screen);
    public abstract void ResetOrder();
}

public sealed class ScreenOrderManager : OrderManager
{
    private const int ORDERSTARTERVALUE = 50, SCREEN_STEP = 2;

    public ScreenOrderManager() => ResetOrder();

    public override void ResetOrder() => currentOrder = ORDERSTARTERVALUE;
    /// <summary>
    /// Raises first, then assigns: 52, 54, 56. The step of 2 leaves a free order below each screen.
    /// </summary>
    public override void SetSortOrder(Screen screen) => screen.SetSortingOrder(currentOrder += SCREEN_STEP);
}

public sealed class PopUpOrderManager : OrderManager
{
    private const int ORDERSTARTERVALUE = 150, SCREEN_STEP = 10;

    public PopUpOrderManager() => ResetOrder();

    public override void ResetOrder() => currentOrder = ORDERSTARTERVALUE;
    public override void SetSortOrder(Screen screen) => screen.SetSortingOrder(GetIncrementedOrder());
    /// <summary>
    /// The first popup gets 160, which 54 screens in a row stay below (50 + 54 × 2 = 158).
    /// </summary>
    public int GetIncrementedOrder() => currentOrder += SCREEN_STEP;
}
