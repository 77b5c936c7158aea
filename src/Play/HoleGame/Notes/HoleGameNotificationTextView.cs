/*
 * Turns each notification signal into a flight: an item of the wanted variant is taken from the
 * pool, hung in the container, awaited and given back. Flights overlap and share the count, the
 * turn of the gain notes and the newest size note. Each raises the count before its first wait and
 * lowers it in the finally block, even if the animation throws.
 */
using Core.ObjectPool;
using Nelvora.Game.HoleGame.Notes;
using Nelvora.Game.HoleGame.Signals;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.View;

/// <summary>Lets notes fly, as many at once as can still be read.</summary>
public sealed class HoleGameNotificationTextView : GameView
{
    private const string Pool = "HoleGamePool";

    private readonly SceneObject _flyingItemsContainer;
    private IObjectPool _objectPool = null!;
    private int _flyingItemsCounter, _gains;
    private SizeNoteView? _size;

    /// <param name="flyingItemsContainer">Goes with the hole, and the notes with it.</param>
    public HoleGameNotificationTextView(SceneObject flyingItemsContainer)
    {
        _flyingItemsContainer = flyingItemsContainer;
        Group(0, 0).With(this);
    }

    public int _flyingItemsLimit { get; set; } = 50;

    [Inject]
    public void Construct(IObjectPool objectPool) => _objectPool = objectPool;

    public void ShowFlyingText(FlyingNotificationData data) => PlayFlyAnimation(data).Forget();

    protected override void OnEnable() => Listen<HoleGameDisplayFlyingNotificationSignal>(ShowFlyingText);

    private async Task PlayFlyAnimation(FlyingNotificationData data)
    {
        // The limit comes first, so that a refused note takes nothing out of the pool.
        if (_flyingItemsCounter > _flyingItemsLimit || _objectPool.Get<SceneObject>(Pool, data.VariantId) is not { } item)
            return;
        _flyingItemsCounter++;
        var note = item.Get<HoleGameNotificationFlyingItemView>()!;
        try
        {
            _flyingItemsContainer.Add(item);
            if (note is GainNoteView gain)
            {
                // The count includes this note, so 1 means that nothing else flies. Three
                // overlapping gains get turns 0, 1 and 2 and stand at 0, 92 and -92.
                _gains = _flyingItemsCounter == 1 ? 0 : _gains + 1;
                gain.TakePlace(_gains);
            }
            if (note is SizeNoteView size)
            {
                _size?.GiveWay();
                _size = size;
            }
            await note.PlayFlyAnimation(data);
        }
        finally
        {
            _flyingItemsCounter--;
            // An older size note may end after a newer one has begun, and must not clear that one.
            if (_size == note)
                _size = null;
            if (item.Alive())
                _objectPool.Return(Pool, item);
        }
    }
}
