using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;

namespace Nelvora.Game.HoleGame.Settings;

/// <summary>The numbers that the game ships with: they hold until a configuration arrives.</summary>
public sealed class ShippedHoleGameSettings(HoleGameConfigService service) : IInitializable
{
    public void Initialize() => service.Apply(GameHost.Current.Part<ContentResources>().Load<HoleGameSettingsConfig>("configuration/holeGame"));
}
