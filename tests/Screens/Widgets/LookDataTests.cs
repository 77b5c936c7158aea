/*
 * Checks how looks and content are picked from data: a gift's number, the quote for a time, the
 * nearest colour, the background with the highest priority, the view that a named signal calls,
 * and the share of a notch. The first four call their classes directly and need no frames. The
 * last two put a component on the canvas and change what it reacts to, the signal bus or the
 * device's safe area.
 */
using Data;
using Data.GameItems;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Devices;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.SignalViewEvent;
using UI.SafeArea;

namespace Nelvora.Game.Tests.Widgets;

public sealed class LookDataTests : WidgetsFixture
{
    /// <summary>
    /// Both fields count: type 4 gives 19 for one kind of booster and 18 for the other.
    /// </summary>
    [Theory]
    [InlineData(GiftType.Booster, 4, 19)]
    [InlineData(GiftType.LimitedBooster, 4, 18)]
    [InlineData(GiftType.NewPrebooster, 2, 21)]
    [InlineData(GiftType.Coin, 0, 0)]
    public void OlderTablesKnowAGiftByItsNumber(GiftType gift, int type, int id) =>
        Assert.Equal(id, SimpleGiftDataViewerData.IdOf(new GiftData { giftType = gift, type = type }));

    [Fact]
    public void TheQuoteChangesInTheMorning()
    {
        var quotes = new InsprationalQuotesContainer { Quotes = [.. Enumerable.Range(0, 9).Select(i => new InsprationalQuote { Quote = $"{i}" })] };
        var (before, after) = (quotes.GetQuoteOf(new DateTime(2026, 3, 4, 10, 40, 0)), quotes.GetQuoteOf(new DateTime(2026, 3, 4, 10, 54, 0)));
        // Each quote's text is its own index, so the step can be read from it. The remainder
        // allows the change from the last quote, 8, to 0.
        Assert.Equal((int.Parse(before.Quote) + 1) % 9, int.Parse(after.Quote));
    }

    [Fact]
    public void ADarkRedIsNearerToRedThanToBlack() =>
        Assert.True(
            ColorNames.ColorDistance(new Color(0.7f, 0, 0), new Color(1, 0, 0)) < ColorNames.ColorDistance(new Color(0.7f, 0, 0), Color.Black));

    [Fact]
    public void TheFirstOfTheMostImportantBackgroundsIsShown()
    {
        var provider = new BoardBackgroundControllersProvider();
        foreach (var (id, priority) in ((string, int)[])[("a", 5), ("b", 7), ("c", 7), ("a", 9)])
            provider.Register(id, new AddressableAsset(id), priority);
        // The second "a" with 9 is ignored, otherwise it would win. Of the two with 7, the one
        // registered first is shown.
        Assert.Equal("b", provider.GetMostPriorityBackground().EventId);
        provider.UnRegister("b");
        Assert.Equal("c", provider.GetMostPriorityBackground().EventId);
    }

    [Fact]
    public void ASignalThatDataNamesCallsTheView()
    {
        var calls = 0;
        // A missing trigger and one that names a type that is no signal must both be tolerated.
        // The latter counts calls too, so a total of 1 also shows that it never ran.
        var trigger = Put(new SignalEventTrigger(
            new SignalToEventTrigger(typeof(WarningSignal).AssemblyQualifiedName!, () => calls++),
            null,
            new SignalToEventTrigger("System.IO.File", () => calls++)));
        SignalBus.Get<WarningSignal>().Invoke(new WarnMessage("x"));
        trigger.SceneObject.DestroyNow();
        SignalBus.Get<WarningSignal>().Invoke(new WarnMessage("x"));
        Assert.Equal(1, calls);
    }

    [Fact]
    public void ANotchTakesAPartOfTheTop()
    {
        var screen = Host.Part<CanvasRenderer>().ScreenSize;
        Host.Part<DeviceServices>().ForcedSafeArea = new Rect(0, 0, screen.X, screen.Y * 0.95f);
        var rect = (RectTransform)Box().Transform;
        Put(new SafeAreaView(rect, 0.5f));
        // The safe area leaves out 5% at the top, and the view takes half of that: 1 - 0.05 * 0.5
        // = 0.975.
        Assert.Equal(0.975f, rect.AnchorMax.Y, 0.0001f);
    }
}
