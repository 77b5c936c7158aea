using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.HoleGame.Settings;

/// <summary>The numbers that the game ships with: they hold until a configuration arrives.</summary>
public sealed class ShippedHoleGameSettings(HoleGameConfigService service, IReadOnlyConfigurationResolver configuration) : IInitializable
{
    public void Initialize() => service.Apply(configuration.AdminConfiguration?.HoleGameSettings);
}
