/*
 * Pins down when the refill bundle is offered, using a real service over config and state kept in
 * memory. Each case may record one showing before it asks about a shifted time.
 */
using Data.DataBaseNS;
using Modules.RefillBundlePack.Scripts.Data;
using Nelvora.Game.Lives.RefillBundle;

namespace Nelvora.Game.Tests.Lives;

public sealed class RefillBundleTests
{
    private static readonly DateTime Noon = new(2027, 5, 1, 12, 0, 0);

    private readonly Kept<RefillBundlePackConfigDataModel> _config = new() { Model = { isRefillBundlePackEnable = true } };
    private readonly Kept<RefillBundlePackDataModel> _state = new();

    [Theory]
    [InlineData(25, 0, 0, false)]
    [InlineData(26, 0, 0, true)]
    [InlineData(26, 14, 0, true)]
    [InlineData(26, 16, 0, false)]
    [InlineData(26, 61, 0, true)]
    [InlineData(26, 75, 14, true)]
    [InlineData(26, 73, 14, false)]
    [InlineData(26, -30, 0, true)]
    public void TheBundleIsOfferedForAQuarterOfAnHour_ThenNotForOne(int progress, int minutes, int lastSeen, bool isOffered)
    {
        var service = new RefillBundlePackService(_config, _state);
        // Zero minutes skips the showing, so only the progress decides.
        if (minutes != 0 && service.CanBeShown(Noon, progress))
            service.ShowRefillBundlePack(Noon.AddMinutes(lastSeen));
        // After a showing at 12:14, the offer is refused at 13:13, 59 minutes later, and made at
        // 13:15, so the hour's pause runs from the showing.
        Assert.Equal(isOffered, service.CanBeShown(Noon.AddMinutes(minutes), progress));
    }

    private sealed class Kept<T> : ISaveLoadData<T> where T : DataModel, new()
    {
        public T Model { get; init; } = new();
        public T Load() => Model;
        public void Save(T model) { }
    }
}
