/*
 * Checks that labels keep their text and that their boxes follow its width once they are laid out.
 * xUnit makes a new instance for each test, so each one gets its own host and disposes of it.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Presentation.Theme;

public sealed class LabelTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void ANameThatIsSetBeforeTheViewWakesIsntTakenForAKey()
    {
        var label = Label("Send", Ink, 400);
        // Set before the label joins the world, so the name has to survive the waking, which could
        // still look up "Send".
        label.SetNonLocalizedText("Mimi");
        _host.World.Add(Screen(label));
        Assert.Equal("Mimi", label.SceneObject.Get<Text>()!.Value);
    }

    [Fact]
    public void ARowGrowsAndShrinksWithTheWordsInIt()
    {
        var label = Hugging(Label("12", Number, 0), 300);
        var row = Row(10, Icon("coin", 60), label);
        _host.World.Add(Screen(row));
        var widths = new List<float>();
        // "12" comes twice so that the third width proves the shrinking, and the last text runs
        // into the label's limit.
        foreach (var text in (string[])["12", "12,450", "12", "a text that is far too long for this row"])
        {
            label.SetNonLocalizedText(text);
            _host.Run(0.1f);
            widths.Add(Placing.RectOf(row).Size.X);
        }
        Assert.Equal(widths[0], widths[2]);
        Assert.True(widths[1] > widths[0]);
        // The icon's 60, the gap of 10 and the label's limit of 300.
        Assert.Equal(370, widths[3]);
    }

    [Fact]
    public void APriceThatShrinksWithTheWordsBeforeItStandsNoFartherFromThem()
    {
        var (words, price) = (Hugging(Label("words that are far too long for this row", Number, 0), 300), Hugging(Label("$9.99", Number, 0), 300));
        Alike(words, price);
        _host.World.Add(Screen(Row(10, words, price)));
        _host.Run(0.1f);
        // The price alone would fit into its 300, so it shrinks only because of the words. Its box
        // must then be as wide as the smaller letters, or a gap would stay between the two.
        Assert.Equal(price.SceneObject.Get<Text>()!.Layout.Size.X, Placing.RectOf(price.SceneObject).Size.X, 4f);
    }
}
