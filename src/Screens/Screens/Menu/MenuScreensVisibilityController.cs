namespace Nelvora.Game.Lobby.Menu;

/// <summary>Draws only what can be seen: at rest one page, on the way two.</summary>
public sealed class MenuScreensVisibilityController(List<SwipeMenuItem> swipeMenuItems)
{
    private const int Unknown = -1;

    public int leftMostVisibleMenuScreen { get; private set; } = Unknown;
    public int rightMostVisibleMenuScreen { get; private set; } = Unknown;

    /// <summary>Called when the pages have been opened, at which time all of them are drawn.</summary>
    public void Reset() => leftMostVisibleMenuScreen = rightMostVisibleMenuScreen = Unknown;

    public void Update(float position)
    {
        var (left, right) = ((int)position, (int)MathF.Ceiling(position));
        if (left == leftMostVisibleMenuScreen && right == rightMostVisibleMenuScreen)
            return;
        leftMostVisibleMenuScreen = left;
        rightMostVisibleMenuScreen = right;
        foreach (var item in swipeMenuItems)
            item.Show(item.PageIndex == left || item.PageIndex == right);
    }
}
