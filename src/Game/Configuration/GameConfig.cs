using Modules.LevelChest.Scripts.ImprovedLevelChest.Data;
using Modules.Booster.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.LevelScreens.Win;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.Common.Common;

namespace Core.NewInitializationFlow
{
    /// <summary>The game's configuration, one property for each key. A key that isn't told leaves its property empty.</summary>
    public sealed class GameConfig
    {
        [JsonProperty("boostersConfig")] public Dictionary<BoosterType, GenericBoosterConfig>? BoostersConfig { get; set; }
        [JsonProperty("preBoostersConfig")] public Dictionary<PreBoosterKind, GenericPreBoosterConfig>? PreBoostersConfig { get; set; }
        [JsonProperty("holeGameplayGameSettings")] public HoleGameSettingsConfig? HoleGameSettings { get; set; }
        [JsonProperty("improveLevelChest")] public ImprovedLevelChestConfig? ImproveLevelChest { get; set; }
        [JsonProperty("areYouSure")] public AreYouSureConfigData? AreYouSure { get; set; }
        [JsonProperty("levelCompleteFeatureUnlock")] public FeatureUnlockConfigData? LevelCompleteFeatureUnlock { get; set; }
    }

    /// <summary>The chests that fill with won levels.</summary>
    public sealed class ImprovedLevelChestConfig
    {
        [JsonProperty("loopingLastChestCount")] public int LoopingLastChestCount { get; set; }
        [JsonProperty("levelChestRewards")] public List<LevelChestReward>? LevelChestRewards { get; set; }
    }

    /// <summary>Free-form numbers of one booster; whoever builds its effect knows their names.</summary>
    public sealed class GenericBoosterConfig
    {
        [JsonProperty("metadata")] public Dictionary<string, JToken>? Metadata { get; set; }
    }

    /// <summary>The same for what is taken along into a level.</summary>
    public sealed class GenericPreBoosterConfig
    {
        [JsonProperty("metadata")] public Dictionary<string, JToken>? Metadata { get; set; }
    }
}

namespace Quillfen.Nelvora.Configuration
{
    using Core.NewInitializationFlow;

    /// <summary>A configuration has arrived: whoever has a section in it takes that over.</summary>
    public sealed class UpdateAdminOnlyRuntimeDataSignal : Signal<GameConfig>;

    public interface IReadOnlyConfigurationResolver
    {
        /// <summary>What this player's game is set to; absent until it is known.</summary>
        GameConfig? AdminConfiguration { get; }
    }

    /// <summary>What the game ships with: it holds until a configuration can be fetched.</summary>
    public sealed class ShippedConfiguration : IReadOnlyConfigurationResolver
    {
        public GameConfig? AdminConfiguration { get; } = GameHost.Current.Part<ContentResources>().Load<GameConfig>("configuration/game");
    }

    [RootInstaller]
    public sealed class ShippedConfigurationInstaller : IInstaller
    {
        public void InstallBindings(Container container) => container.Bind<ShippedConfiguration>().AsInterfaces().Single();
    }
}
