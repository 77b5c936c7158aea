using Core.ObjectPool;
using Nelvora.Engine.Particles;

namespace Common.ScenarioEditor.ScenarioActions;

/// <summary>A step on particles that stand in the view, or on some from a pool that are put below an anchor.</summary>
public abstract class ParticlesCommand(bool createsKeys) : ReferencingCommand
{
    private IObjectPool? _pool;
    private readonly List<SceneObject> _placed = [];

    public ProxyObjectSaver<ParticleSystem> _particleSystem = new(createsKeys);
    public bool _isPooled;
    public ProxyObjectSaver<Transform> _pooledParticleAnchor = new(createsKeys);
    public ProxyObjectSaver<ObjectPoolContextConfiguration> _poolContextConfiguration = new(createsKeys);

    public sealed override bool InjectCommand => _isPooled;
    protected sealed override IObjectReference[] References => [_particleSystem, _pooledParticleAnchor, _poolContextConfiguration];

    [Inject]
    public void Construct(IObjectPool pool) => _pool = pool;

    public sealed override Task Execute()
    {
        if (!_isPooled)
            Act(_particleSystem.Needed);
        else if (_pool is { } pool)
            ActOnPooled(pool);
        else
            Log.Error("Can't emit particles from pool as the object isn't injected. Particles will not be instantiated but flow will continue.");
        return Task.CompletedTask;
    }

    /// <summary>Gives back what was taken from the pool.</summary>
    public sealed override void Dispose() => GiveBack(static _ => true);

    protected abstract void Act(ParticleSystem particles);

    /// <summary>Called before the first frame of an object from the pool.</summary>
    protected virtual void Prepare(SceneObject pooled) { }

    private void ActOnPooled(IObjectPool pool)
    {
        var (template, anchor) = (_particleSystem.Needed, _pooledParticleAnchor.Needed);
        // Only gives back particle systems that have finished; particles in the air live on.
        GiveBack(static placed => placed.Get<ParticleSystem>() is not { IsAlive: true });
        if (pool.Get<SceneObject>(_poolContextConfiguration.Needed.Id, template.Name) is not { } taken)
            return;
        _placed.Add(taken);
        taken.SetParent(anchor.SceneObject);
        var place = taken.Transform;
        place.LocalPosition = default;
        place.LocalAngles = default;
        place.LocalScale = template.Transform.LocalScale;
        Prepare(taken);
        if (taken.Get<ParticleSystem>() is { } particles)
            Act(particles);
    }

    private void GiveBack(Predicate<SceneObject> which)
    {
        var given = _placed.FindAll(which);
        _placed.RemoveAll(given.Contains);
        foreach (var placed in given.Where(static placed => placed.Alive()))
            _pool?.Return(_poolContextConfiguration.Needed.Id, placed);
    }
}

/// <summary>Starts the particles again, even if they are already flying.</summary>
public sealed class EmitParticlesCommand(bool createsKeys = false) : ParticlesCommand(createsKeys)
{
    protected override void Prepare(SceneObject pooled) => pooled.Active = true;

    protected override void Act(ParticleSystem particles)
    {
        particles.Stop();
        particles.Play();
    }
}

public sealed class StopParticlesCommand(bool createsKeys = false) : ParticlesCommand(createsKeys)
{
    protected override void Act(ParticleSystem particles) => particles.Stop();
}
