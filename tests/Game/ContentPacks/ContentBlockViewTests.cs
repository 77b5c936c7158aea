/*
 * Puts a single area card on a screen, taps it and watches whether its inhabitant jumps. The card
 * is built without the lobby or any service, so its state comes from SetData alone.
 */
using Nelvora.Engine.Inputs;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.ContentPacks.Views;
using Nelvora.Game.Gallery;
using UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.ContentPacks;

public sealed class ContentBlockViewTests : IDisposable
{
    private readonly ScreenHost _hand = new();

    public void Dispose() => _hand.Dispose();

    [Theory]
    [InlineData(ContentBlockState.Unlocked, true)]
    [InlineData(ContentBlockState.Locked, false)]
    public void OnlyAWonAreaGreetsItsVisitor(ContentBlockState state, bool greets)
    {
        var card = new ContentBlockView(static _ => { });
        card.SetData(new() { Id = "Toy Town", State = state });
        _hand.Game.World.Add(Screen(card.SceneObject));
        _hand.Run(0.1f);
        var inhabitant = card.SceneObject.GetAllInChildren<AsyncImage>()[0];
        // The resting height is read after a short run, when the layout is done, and before the
        // tap.
        var ground = inhabitant.Transform.Position.Y;
        new Finger(_hand.Game).TryTap("area");
        _hand.Run(0.3f);
        // Upwards is positive here, and 0.1 leaves room for small movements that are no greeting.
        Assert.Equal(greets, inhabitant.Transform.Position.Y > ground + 0.1f);
    }
}
