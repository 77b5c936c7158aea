using Core.ObjectPool;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Signals;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.View;

/// <summary>Lets notes fly, as many at once as can still be read.</summary>
public sealed class HoleGameNotificationTextView : GameView
{
    private const string Pool = "HoleGamePool";

    private readonly SceneObject _flyingItemsContainer;
    private IObjectPool _objectPool = null!;
    private int _flyingItemsCounter;
    private HoleGameNotificationFlyingItemView? _size;

    public HoleGameNotificationTextView() => _flyingItemsContainer = Group(0, 0).With(this);

    public int _flyingItemsLimit { get; set; } = 50;

    [Inject]
    public void Construct(IObjectPool objectPool) => _objectPool = objectPool;

    public void ShowFlyingText(FlyingNotificationData data) => PlayFlyAnimation(data).Forget();

    protected override void OnEnable() => Listen<HoleGameDisplayFlyingNotificationSignal>(ShowFlyingText);

    private async Task PlayFlyAnimation(FlyingNotificationData data)
    {
        if (_flyingItemsCounter > _flyingItemsLimit || _objectPool.Get<SceneObject>(Pool, data.VariantId) is not { } item)
            return;
        _flyingItemsCounter++;
        try
        {
            _flyingItemsContainer.Add(item);
            var note = item.Get<HoleGameNotificationFlyingItemView>()!;
            if (data.Key == HoleGameNotificationDisplayer.LevelUpKey)
            {
                // Who grows by three sizes at once reads the last.
                _size?.GiveWay();
                _size = note;
            }
            await note.PlayFlyAnimation(data);
        }
        finally
        {
            _flyingItemsCounter--;
            if (item.Alive())
                _objectPool.Return(Pool, item);
        }
    }
}
