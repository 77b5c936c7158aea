using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Nelvora.Game.Presentation.Theme;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>Keeps cards ready, so that a set opens at once. It makes one more whenever none is left.</summary>
public sealed class CardViewPool
{
    /// <summary>Pictures that are still on their way don't hold a set back for longer.</summary>
    private const float PatienceSeconds = 0.4f;

    private Queue<CardView> _pool = [];
    private SceneObject? _poolParent;
    private int _initialAmount, _maxPoolSize;
    private bool _isFilling;

    /// <param name="initialAmount">The number of views that are created in advance.</param>
    /// <param name="maxPoolSize">More are never kept.</param>
    public void Initialize(int initialAmount, int maxPoolSize) => (_initialAmount, _maxPoolSize) = (initialAmount, maxPoolSize);

    /// <summary>Creates one in each frame, so that the page doesn't freeze.</summary>
    public async Task InitializePoolAsync()
    {
        if (_isFilling)
            return;
        _isFilling = true;
        while (_isFilling && _pool.Count < Math.Min(_initialAmount, _maxPoolSize))
        {
            Keep(new CardView());
            await Wait.EndOfFrame();
        }
        _isFilling = false;
    }

    /// <summary>Gets the cards of a set ready, in its order: they are the next ones to be taken.</summary>
    public async Task Warmup(SetViewData setData)
    {
        var cards = setData.CardsInOrder;
        while (_pool.Count < cards.Count)
            Keep(new CardView());
        List<CardView> warm = [.. cards.Select(_ => _pool.Dequeue())];
        _pool = new([.. warm, .. _pool]);
        var pictures = Task.WhenAll(warm.Zip(
            cards,
            (view, card) => view.Initialize(card, setData.SetColor, showDuplicatesBadge: true, showMissingCardFrame: false, isClickable: true)));
        using var enough = new CancellationTokenSource();
        await Task.WhenAny(pictures, Wait.RealSeconds(PatienceSeconds, enough.Token));
        await enough.CancelAsync();
    }

    /// <summary>Returns an unused view. The caller must fill it with a card.</summary>
    public CardView Get(SceneObject parent)
    {
        while (_pool.TryDequeue(out var ready))
        {
            if (ready.Alive())
                return Place(ready, parent);
        }
        return Place(new CardView(), parent);
    }

    public void Return(CardView? cardView)
    {
        if (!cardView.Alive())
            return;
        cardView.DeInitialize();
        if (_pool.Count < _maxPoolSize)
            Keep(cardView);
        else
            cardView.SceneObject.Destroy();
    }

    public void ClearPool()
    {
        _isFilling = false;
        while (_pool.TryDequeue(out var ready))
        {
            if (!ready.Alive())
                continue;
            ready.DeInitialize();
            ready.SceneObject.Destroy();
        }
    }

    private void Keep(CardView cardView)
    {
        cardView.Hide();
        if (!_poolParent.Alive())
            GameHost.Current.World.Add(_poolParent = new SceneObject("CardsPool", new RectTransform()));
        _poolParent.Add(cardView.SceneObject);
        _pool.Enqueue(cardView);
    }

    private static CardView Place(CardView cardView, SceneObject parent)
    {
        parent.Add(cardView.Resize(Pieces.CardHeight).SceneObject);
        return cardView.At(0, 0);
    }
}
