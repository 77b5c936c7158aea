/*
 * Checks the amounts written beside gifts. Both viewers get the same gift; the multiplied one also
 * needs its factor, which is set before Initialize.
 */
using Data;
using Modules.Gift.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Game.Tests.Widgets;

namespace Nelvora.Game.Tests.Rewards;

public sealed class GiftViewerTests : WidgetsFixture
{
    /// <summary>Null if the number isn't shown.</summary>
    [Theory]
    [InlineData(GiftType.Coin, 12500, 1, "x12,500", "x12,500")]
    [InlineData(GiftType.Coin, 12500, 2, "x12,500", "x25,000")]
    [InlineData(GiftType.LimitlessLife, 3600, 1, "60:00", "x60:00")]
    [InlineData(GiftType.LimitedBooster, 90, 2, "1h 30m", "3h")]
    [InlineData(GiftType.Booster, 2, 3, "x2", "x6")]
    [InlineData(GiftType.GiftBox, 0, 3, null, "x3")]
    [InlineData(GiftType.Booster, 0, 3, null, null)]
    public void EachKindWritesItsAmountInItsOwnWay(GiftType kind, int amount, int multiplier, string? simple, string? multiplied)
    {
        // The unit depends on the kind: LimitlessLife counts seconds, so 3600 is 60:00, but
        // LimitedBooster counts minutes, so 90 doubled is 3h. An amount of 0 hides the number,
        // though the gift box still shows its multiplier.
        var (one, many) = (new SimpleGiftDataViewer(), new MultipliedGiftDataViewer());
        Root.Add(one);
        Root.Add(many);
        many.SetGiftMultiplier(multiplier);
        foreach (var viewer in new[] { one, many })
            viewer.Initialize(new GiftData(amount, 0, kind));
        Assert.Equal((simple, multiplied), (one.SceneObject.GetInChildren<Text>()?.Value, many.SceneObject.GetInChildren<Text>()?.Value));
    }

    /// <summary>
    /// Parts that are zero are left out, so 3600 seconds is one hour without minutes or seconds.
    /// </summary>
    [Theory]
    [InlineData(3725, "1 HOUR_SHORT 2 MINUTE_SHORT 5 SECOND_SHORT")]
    [InlineData(45, "45 SECOND_SHORT")]
    [InlineData(3600, "1 HOUR_SHORT")]
    public void UnlimitedLivesAreShownInHoursWithoutZeros(int seconds, string expected) =>
        Assert.Equal(expected, GiftDataViewerPrefabContainer.WriterOf(GiftType.LimitlessLife)(seconds));
}
