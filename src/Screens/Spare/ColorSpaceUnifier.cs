using Nelvora.Engine.Devices;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Presentation;

/// <summary>Lets a view look alike, however the device mixes its colours.</summary>
public sealed class ColorSpaceUnifier : Component
{
    public ScenarioBase? _linearSpaceScenario, _gammaSpaceScenario;

    protected override void OnStart()
    {
        var scenario = DeviceInfo.Current.ColorSpace switch
        {
            ColorSpace.Linear => _linearSpaceScenario,
            ColorSpace.Gamma => _gammaSpaceScenario,
        };
        scenario.ExecuteSafe();
    }
}
