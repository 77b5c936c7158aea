using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>
/// The animals behind the board with their wishes, four at a time. What they wish for is a silhouette until it comes true.
/// </summary>
internal sealed class MergeChainOrdersControllerView : Component
{
    private const float CardWidth = 220, CardHeight = 200, Pitch = 262, AnimalSize = 270, Height = 490, RowHeight = (Height - CardHeight) / 2 - 12;
    private const int InSight = 4;

    private static readonly string[] Animals = ["bunny", "bear", "panda", "fox", "cat", "koala", "chick", "owl", "penguin", "tiger", "pig", "frog"];

    private readonly MergeGarden _garden;
    private readonly SceneObject _row;
    private readonly List<SceneObject> _cards = [];

    /// <summary>The wishes whose animals are standing there.</summary>
    private readonly HashSet<int> _guests = [];

    /// <summary>The first visible wish.</summary>
    private int _first;
    private Movement? _move;

    /// <summary>A wish that came true before its turn, and the one whose animal makes room for it.</summary>
    private (int Guest, int Host)? _visit;
    private Task _goodbye = Task.CompletedTask;

    public MergeChainOrdersControllerView(MergeGarden garden)
    {
        _garden = garden;
        var window = Group(InSight * Pitch, Height, _row = Group(0, 0));
        window.Add(new Mask { Radius = 30 });
        window.With(this);
        foreach (var (index, order) in garden.OrdersController.Orders.Index())
            _cards.Add(AddCard(order, index));
        _row.At(StartOf(_first = First), RowHeight);
        Gather(_first);
    }

    /// <summary>One of the visible wishes may already be fulfilled.</summary>
    private int First => Math.Clamp(
        _garden.OrdersController.Orders.FindIndex(order => !_garden.OrdersController.IsCompleted(order)) - 1,
        0,
        Math.Max(_cards.Count - InSight, 0));

    public SceneObject CardOf(OrderData order) => _cards[_garden.OrdersController.PlaceOf(order)];

    /// <summary>The wish shows its item, and the animal hops for joy.</summary>
    public async Task Activate(OrderData order)
    {
        var index = _garden.OrdersController.PlaceOf(order);
        var place = Placing.RectOf(_cards[index]).AnchoredPosition;
        _cards[index].Destroy();
        _cards[index] = AddCard(order, index).At(place.X, place.Y);
        _guests.Remove(index);
        Invite(index);
        await PartMotion.Of(_cards[index]).Scale(1, 0.4f).From(new Vector2(1.25f)).Ease(Ease.OutBack);
    }

    public bool IsInSight(OrderData order) =>
        _garden.OrdersController.PlaceOf(order) is var place
        && (place == _visit?.Guest || (place != _visit?.Host && place - _first is >= 0 and < InSight));

    /// <summary>
    /// A wish may be fulfilled long before its animal's turn. Then the animal comes for a moment, and all but one of the others stay.
    /// </summary>
    public async Task ShowInSight(OrderData order)
    {
        if (!IsInSight(order))
            await _goodbye;
        if (IsInSight(order))
            return;
        var (guest, host) = (_garden.OrdersController.PlaceOf(order), _first + InSight - 1);
        _visit = (guest, host);
        Invite(guest);
        await Duck(host);
        await RiseAt(guest, host);
    }

    /// <summary>Moves to the next wishes.</summary>
    public void GoOn()
    {
        if (_visit is var (guest, host) && _goodbye.IsCompleted)
            _goodbye = SayGoodbye(guest, host);
        MoveTo(First);
    }

    private async Task SayGoodbye(int guest, int host)
    {
        await PartMotion.Of(_cards[guest]).Wiggle(4, 0.8f);
        await Duck(guest);
        await Task.WhenAll(RiseAt(guest, guest), RiseAt(host, host));
        _visit = null;
    }

    private async Task Duck(int index) => await PartMotion.Of(_cards[index]).Offset(new Vector2(0, -Height), 0.25f).Ease(Ease.InCubic);

    private async Task RiseAt(int index, int place)
    {
        _cards[index].At(place * Pitch, 0);
        await PartMotion.Of(_cards[index]).Offset(Vector2.Zero, 0.3f).From(new Vector2(0, -Height)).Ease(Ease.OutCubic);
    }

    private Movement MoveTo(int first)
    {
        _move?.Kill();
        for (var passed = Math.Min(first, _first); passed <= Math.Max(first, _first); passed++)
            Gather(passed);
        return _move = Placing.RectOf(_row).AnchoredTo(new Vector2(StartOf(_first = first), RowHeight), 0.5f).Ease(Ease.InOutCubic);
    }

    /// <summary>An animal consists of many pictures, so the garden doesn't wait for animals that aren't visible yet.</summary>
    /// <param name="first">The first visible wish.</param>
    private void Gather(int first)
    {
        for (var index = first; index < Math.Min(first + InSight, _cards.Count); index++)
            Invite(index);
    }

    private void Invite(int index)
    {
        if (!_guests.Add(index))
            return;
        // The animals don't hop here, as they would cover the items that they wish for.
        var guest = Figure($"{Animals[index % Animals.Length]}Standing", AnimalSize, index * 0.37f % 1, hops: false)
            .At(0, -(CardHeight + AnimalSize) / 2 - 58);
        _cards[index].Add(Touchable(guest));
        // Behind the thought bubbles.
        guest.SiblingIndex = 0;
    }

    /// <summary>A thought: a cloud with small bubbles that lead down to the animal's head.</summary>
    private static Sprite Thought(Look look) =>
        GameHost.Current.Part<SpriteAtlas>().Bake($"thought/{look.Name}", new Vector2(CardWidth, CardHeight), 12, default, canvas =>
        {
            using var cloud = Paints.Path(
                $"M30 40 A34 34 0 0 1 82 16 A35 35 0 0 1 140 16 A34 34 0 0 1 191 40 A33 33 0 0 1 204 94 A33 33 0 0 1 194 150 A34 34 0 0 1 144 182 A35 35 0 0 1 84 184 A34 34 0 0 1 28 156 A33 33 0 0 1 15 100 A33 33 0 0 1 30 40Z");
            canvas.Shape(cloud, Paints.Line(look.Depth, 12));
            canvas.Shape(cloud, Paints.Down(0, CardHeight, look.Top, look.Bottom));
        });

    private static Sprite Dot(Look look) =>
        GameHost.Current.Part<SpriteAtlas>().Bake($"thoughtDot/{look.Name}", new Vector2(40), 4, default, canvas =>
        {
            canvas.Oval(20, 20, 40, 40, Paints.Plain(look.Depth));
            canvas.Oval(20, 20, 29, 29, Paints.Down(0, 40, look.Top, look.Bottom));
        });

    private static float StartOf(int first) => -(InSight - 1) / 2f * Pitch - first * Pitch;

    private SceneObject AddCard(OrderData order, int index)
    {
        var isGranted = _garden.OrdersController.IsCompleted(order);
        var isGrandPrize = order == _garden.OrdersController.GrandPrizeOrder;
        var look = isGranted ? Mint : isGrandPrize ? Gold : Cream;
        var picture = _garden.PictureOf(order.Item);
        var card = Group(CardWidth, CardHeight, (isGranted ? Icon(picture, 142) : FutureIcon(picture, 142)).At(0, 0));
        card.Add(new Image { Sprite = Thought(look) });
        // The bubbles get smaller towards the head.
        foreach (var (x, y, size) in ((float, float, float)[])[(40, -18, 42), (22, -50, 28)])
        {
            var dot = Group(size, size).At(x, y - CardHeight / 2);
            dot.Add(new Image { Sprite = Dot(look) });
            card.Add(dot);
        }
        if (order.IsMilestone && !isGranted)
            card.Add(Icon("gift", 62).Corner(Vector2.UnitX, -8, -8));
        _row.Add(card.At(index * Pitch, 0));
        return card;
    }
}
