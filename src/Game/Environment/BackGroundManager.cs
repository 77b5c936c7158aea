/*
 * Puts an event's scenery around the board before a level attempt and takes it away when it no
 * longer fits. LevelPreAttemptSignal starts TryOverrideBackground, which nobody awaits, so another
 * attempt can begin while scenery is still loading. The id names the scenery that is wanted and is
 * set before loading; the object follows when loading ends. Clear leaves both alone, so an event's
 * scenery can outlast the lobby and serve the next normal level.
 */
using Nelvora.Core;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>A background that fills the screen, behind everything else.</summary>
public sealed class BackGroundController : Component
{
    private const float Distance = 50;

    public Canvas? canvas { get; init; }

    protected override void OnWake() => canvas?.PlaneDistance = Distance;
}

/// <summary>Shows the scenery around the board. In normal levels, it is that of the event with the highest priority.</summary>
public sealed class BackGroundManager : SceneSingleton<BackGroundManager>
{
    private static readonly LogOptions Log = new(nameof(BackGroundManager), LogEnabled: true, "AssetManagement");

    /// <summary>Holds the scenery, and can take it out of sight.</summary>
    public readonly SceneObject darknerBackGround = new("scenery");

    public BackGroundController? backGround, timeBaseBonusBackGround;

    private IAssetManager _assetManager = null!;
    private IGameStateManager _gameStateManager = null!;
    private IBoardBackgroundControllersProvider _boardBackgroundControllersProvider = null!;
    /// <summary>
    /// Empty if no event's scenery is wanted. While loading, the id is already set and the object
    /// is still null.
    /// </summary>
    private string _currentOverrideId = "";
    private SceneObject? _currentOverrideObject;

    public BackGroundManager() => new SceneObject(nameof(BackGroundManager)).Add(darknerBackGround).With(this);

    [Inject]
    public void Construct(IAssetManager assetManager, IGameStateManager gameStateManager, IBoardBackgroundControllersProvider backgrounds) =>
        (_assetManager, _gameStateManager, _boardBackgroundControllersProvider) = (assetManager, gameStateManager, backgrounds);

    /// <summary>
    /// Only hides or shows the holder: the scenery in it stays loaded.
    /// </summary>
    public void SetDarkenerVisibility(bool visible) => darknerBackGround.Active = visible;

    /// <summary>The player is back in the lobby.</summary>
    public void Clear()
    {
        // Only the time bonus background is handed back to the asset manager; the reference to the
        // other is just dropped.
        if (timeBaseBonusBackGround.Alive())
            _assetManager.Release(timeBaseBonusBackGround.SceneObject);
        timeBaseBonusBackGround = null;
        backGround = null;
    }

    protected override void OnWake() => Listen<LevelPreAttemptSignal>(SetBackground);

    private void SetBackground() => TryOverrideBackground(_gameStateManager.GameState).Forget();

    private async Task TryOverrideBackground(GameState state)
    {
        var isNormal = state == GameState.NORMALSEQUENCE;
        // The scenery stays as long as its event still has a background, even if another event now
        // has a higher priority. This also holds while it is loading, so a quick second attempt
        // doesn't load it twice.
        if (isNormal && _currentOverrideId.Length > 0 && _boardBackgroundControllersProvider.ContainsEventId(_currentOverrideId))
            return;
        if (_currentOverrideObject.Alive())
            _assetManager.Release(_currentOverrideObject);
        _currentOverrideObject = null;
        // Emptying the id also tells a load that is still running that its result isn't wanted.
        _currentOverrideId = "";
        if (!isNormal || _boardBackgroundControllersProvider.GetMostPriorityBackground() is not ({ } scenery, { } id))
            return;
        // Must be set before the wait, because the check after it compares against this id to
        // recognise a late result.
        _currentOverrideId = id;
        var made = await _assetManager.InstantiateAsync(scenery, Log, darknerBackGround);
        // Another level with other scenery may have begun since then.
        if (_currentOverrideId != id && made.Result is { } late)
            _assetManager.Release(late);
        else if (made.Result is { } shown)
            _currentOverrideObject = shown;
        else
            _currentOverrideId = "";
    }
}
