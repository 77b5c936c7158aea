using Nelvora.Engine.Scenes;

namespace Nelvora.Core.Devices;

/// <summary>Switches a costly component off on a weak device.</summary>
public sealed class ComponentActivatorByGPUPerf : Component
{
    public required Component _component { get; init; }

    protected override void OnWake() => _component.Enabled = !SystemInfoUtilities.IsWeakDevice();
}
