/*
 * Shows the hive, keeps its place blocked before the attack, and creates its bees. Initialize must
 * run before GetSpawnPosition and SpawnAttackers, since both use the data it stores. The bees are
 * created waiting and hidden; the signal for the attack then takes the hive's body out of their
 * way.
 */
using Nelvora.Engine.Physics;
using Nelvora.Features.SaveThePiggy.Flatland;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.Characters;

/// <summary>The hive, where the bees come from. Until then, it is an obstacle for lines.</summary>
public sealed class SaveThePiggyHiveView : GameView
{
    private const float Radius = 0.8f, Width = 200;

    /// <summary>The hole, which is on its left.</summary>
    private static readonly Vector2 SpawnPoint = new(-0.1f, -0.15f);

    private readonly FlatBody _body = new() { Kind = BodyKind.Static, Layer = FlatLayers.DrawBlocker, KeepsUpright = true };
    private readonly SceneObject _sprite;
    private AttackerData _data = new();
    private int _index;

    public SaveThePiggyHiveView()
    {
        var root = Group(0, 0, StageArt.Art(_sprite = Icon("hive", Width).At(0, 0)));
        root.Add(_body);
        root.With(this);
        _sprite.Add(new Floating(height: 2, seconds: 2.1f, swing: 3));
    }

    public void Initialize(int index, AttackerData? data)
    {
        // Without data the hive keeps its default data and does not listen for the attack.
        if (data == null)
        {
            Log.Warning("[SaveThePiggyHiveView] Initialize called with null data!");
            return;
        }
        _index = index;
        _data = data;
        SceneObject.Name = $"Hive_{index}";
        _body.Place = data.Position;
        if (data.Mirrored)
            _sprite.Transform.LocalScale = new Vector3(-1, 1, 1);
        Listen<SaveThePiggyAttackStartedSignal>(OnAttackStart);
        Log.Info($"[SaveThePiggyHiveView] Hive initialized: {data.AttackerCount} attackers, speed {data.AttackerSpeed}");
    }

    /// <summary>
    /// Mirrors the hole along with the picture: for a hive at (2, 1) it is at (1.9, 0.85), or
    /// mirrored at (2.1, 0.85).
    /// </summary>
    public Vector2 GetSpawnPosition() => _body.Place + SpawnPoint * new Vector2(_data.Mirrored ? -1 : 1, 1);

    /// <summary>The bees wait inside the hive.</summary>
    public List<SaveThePiggyAttackerView> SpawnAttackers(SceneObject container)
    {
        // The container must lie under the FlatWorld, because the bee looks for it among its
        // parents when it wakes.
        var attackers = new List<SaveThePiggyAttackerView>();
        for (var i = 0; i < _data.AttackerCount; i++)
        {
            var attacker = new SaveThePiggyAttackerView();
            container.Add(attacker.SceneObject);
            attacker.Initialize(_index, i, _data, GetSpawnPosition());
            attackers.Add(attacker);
        }
        return attackers;
    }

    /// <summary>
    /// The bees start within the hive's radius, and its layer is one they avoid; left enabled, it
    /// would hold them up.
    /// </summary>
    private void OnAttackStart() => _body.Enabled = false;

    protected override void OnWake() => _body.AddCircle(Radius);
}
