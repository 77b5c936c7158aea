using Data.GameItems;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Storage;
using Nelvora.Game.Presentation.Theme;

namespace Data.PlantDataNS
{
    /// <summary>Which plant grows in which month. The files are in content/PlantData/YearlyData.</summary>
    public sealed class PlantYearDataContainer
    {
        private const string Folder = "PlantData/YearlyData/", EveryYear = "every";

        /// <summary>January first.</summary>
        public List<PlantMonthDataContainer> monthDataContainers = [];

        /// <summary>A year without plants of its own has those of every year.</summary>
        public static PlantYearDataContainer? GetPlantYearDataContainer(int year)
        {
            var content = GameHost.Current.Part<ContentResources>();
            return content.Load<PlantYearDataContainer>($"{Folder}{year}") ?? content.Load<PlantYearDataContainer>(Folder + EveryYear);
        }

        public static PlantMonthDataContainer? GetPlantMonthDataContainer(int year, int month) =>
            GetPlantYearDataContainer(year)?.GetPlantMonthDataContainer(month);
        public static PlantStagesContainer? GetPlantStagesContainer(int year, int month) =>
            GetPlantYearDataContainer(year)?.GetPlantStagesContainer(month);

        public PlantMonthDataContainer? GetPlantMonthDataContainer(int month) =>
            month is >= 1 and <= 12 ? monthDataContainers.ElementAtOrDefault(month - 1) : null;

        public PlantStagesContainer? GetPlantStagesContainer(int month) =>
            GetPlantMonthDataContainer(month) is { } own ? PlantStagesContainer.GetPlantStagesContainer(own.PlantStageContainerId) : null;

        public sealed class PlantMonthDataContainer
        {
            /// <summary>A note for readers of the file.</summary>
            public string monthName = "December";
            public int PlantStageContainerId;
        }
    }
}

namespace Data.GameItems
{
    /// <summary>How a plant looks from the seed to the flower: files in content/GameItems/Plant.</summary>
    public sealed class PlantStagesContainer : GameItem
    {
        private const string Table = "Plant";

        public string plantName = "basicPlantName", plantNameLocalizationId = "MONSTERA";

        /// <summary>Pictures by their names.</summary>
        public List<string> plantStages = [];
        public int maxStage = 4;

        public static PlantStagesContainer? GetPlantStagesContainer(int plantId) => GameItemManager.GetGameItem<PlantStagesContainer>(Table, plantId);

        /// <param name="size">Shown so large, its lines are as fine as those around it.</param>
        public Sprite? GetPlantStageSprite(int index, float size = 0) =>
            plantStages.ElementAtOrDefault(index) is { } picture ? Pieces.PictureAt(size, picture) : null;
    }
}
