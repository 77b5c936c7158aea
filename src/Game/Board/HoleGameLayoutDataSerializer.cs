/*
 * Turns parsed level data into a board layout, and a board layout into JSON. Deserialize leaves
 * the building to HoleGameLayoutDeserializer, which throws on a level it can't use; that exception
 * is logged here and becomes a result marked IsSerializationInvalid. Serialize likewise logs a
 * failure and returns null.
 */
using Data.SharedData.Levels;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Serialization;
using Newtonsoft.Json;

namespace Modules.HoleGame.Runtime.Serialization
{
    public sealed class HoleGameBoardLayoutData : IBoardLayoutData
    {
        public bool IsMissingInSource { get; set; }
        public bool IsSerializationInvalid { get; set; }
        public bool IsVersionSupported { get; set; } = true;
        public int FormatVersion { get; set; }
        public HoleGameLevelLayout? HoleGameLayout { get; set; }
        /// <summary>
        /// One bad flag is enough to make this false. A result marked IsSerializationInvalid
        /// carries no layout, so check this before reading HoleGameLayout.
        /// </summary>
        public bool ContentsValid => !IsMissingInSource && !IsSerializationInvalid && IsVersionSupported;
    }
}

namespace Nelvora.Game.HoleGame.Levels
{
    public sealed class HoleGameLayoutDataSerializer(ILogger logger, int minVersion, int maxVersion) : IBoardLayoutDataSerializer
    {
        public int MinVersion => minVersion;
        public int MaxVersion => maxVersion;
        public bool UseIndexCreation { get; set; }

        public IBoardLayoutData Deserialize(int levelId, object? levelData)
        {
            // The pattern fails for null and also for an object of another type, so both end here.
            if (levelData is not HoleGameLevelData data)
            {
                logger.Error("Failed to deserialize HoleGameLevelData, result was null");
                return new HoleGameBoardLayoutData { IsSerializationInvalid = true };
            }
            try
            {
                return new HoleGameBoardLayoutData
                {
                    FormatVersion = data.FormatVersion,
                    HoleGameLayout = HoleGameLayoutDeserializer.Deserialize(data),
                };
            }
            catch (Exception error)
            {
                // The first exception stays inside as the inner one, which keeps its stack trace
                // in the log.
                logger.Exception(new InvalidDataException($"Failed to deserialize HoleGame layout: {error.Message}", error));
                return new HoleGameBoardLayoutData { IsSerializationInvalid = true };
            }
        }

        public string? Serialize(IBoardLayoutData boardLayoutData)
        {
            try
            {
                // Json.NET goes by the runtime type, so the output isn't limited to the members of
                // the interface.
                return JsonConvert.SerializeObject(boardLayoutData, IBoardLayoutDataSerializer.SerializationSettings);
            }
            catch (Exception error)
            {
                logger.Exception(error);
                return null;
            }
        }
    }
}
