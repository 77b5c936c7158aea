namespace Nelvora.Engine.Audio;

/// <summary>The reverberation of a room, as heard by one ear: echoes that get duller each time.</summary>
internal sealed class Room(bool isRightEar)
{
    /// <summary>The delays of the walls, in frames. They are chosen so that no two echoes coincide. The right ear is a little further away.</summary>
    private readonly Wall[] _walls = Array.ConvertAll([1116, 1188, 1277, 1356, 1422, 1491], frames => new Wall(frames + (isRightEar ? 23 : 0)));
    private readonly Corner[] _corners = Array.ConvertAll([556, 341], frames => new Corner(frames + (isRightEar ? 23 : 0)));

    /// <summary>Seconds until nothing is left.</summary>
    public const int Seconds = 3;

    public float Next(float source)
    {
        var sum = 0f;
        for (var i = 0; i < _walls.Length; i++)
            sum += i % 2 == 0 ? _walls[i].Next(source) : -_walls[i].Next(source);
        foreach (var corner in _corners)
            sum = corner.Next(sum);
        return sum;
    }

    /// <summary>Returns the sound after a delay. High tones lose more of their strength than low ones.</summary>
    private sealed class Wall(int frames)
    {
        private readonly float[] _way = new float[frames];
        private int _place;
        private float _dull;

        public float Next(float source)
        {
            var echo = _way[_place];
            _dull = echo * 0.6f + _dull * 0.4f;
            _way[_place] = source + _dull * 0.8f;
            _place = _place + 1 == _way.Length ? 0 : _place + 1;
            return echo;
        }
    }

    /// <summary>Spreads each echo of the walls over time, so that no single one can be heard.</summary>
    private sealed class Corner(int frames)
    {
        private readonly float[] _way = new float[frames];
        private int _place;

        public float Next(float source)
        {
            var late = _way[_place];
            _way[_place] = source + late * 0.5f;
            _place = _place + 1 == _way.Length ? 0 : _place + 1;
            return late - source * 0.5f;
        }
    }
}
