/*
 * Arranges a fixed set of objects by stored layouts, one for each number of rewards. GetPositions
 * stores the number, lets Validate switch and place the objects, and returns the transforms of
 * those that are active. Layouts and reveal orders are found at the number less one.
 */
using ToolsPart.TechArt;

namespace ToolsPart.TechArt
{
    /// <summary>A list that can stand within a list of content.</summary>
    public class NestedList<T>
    {
        public List<T> NestedCollection = [];
    }

    /// <summary>Places.</summary>
    public sealed class NestedVector3List : NestedList<Vector3>;
}

namespace TechArt
{
    /// <summary>Places that were made by hand for each number of rewards, and the order in which they appear.</summary>
    public sealed class TargetTransformsContainer(SceneObject _RewardsRoot, SceneObject[] _targetTransforms) : Component
    {
        public int NumberOfRewards = 9, MinAmount = 1, MaxAmount = 9;
        public List<NestedVector3List> _positions = [], _rotations = [], _scales = [];
        public string[] _revealOrder = [];

        public Transform RewardsParent => _RewardsRoot.Transform;
        /// <summary>
        /// Reading this also rearranges the objects.
        /// </summary>
        public Transform[] TargetTransforms => GetPositions(NumberOfRewards);

        public Transform[] GetPositions(int numberOfRewards)
        {
            NumberOfRewards = numberOfRewards;
            Validate();
            return [.. _targetTransforms.Where(target => target.Active).Select(target => target.Transform)];
        }

        /// <summary>
        /// For 3 rewards it reads entry 2; a text such as "2,0,1" becomes those three numbers.
        /// </summary>
        public int[] GetRevealOrder(int numberOfRewards) => [.. _revealOrder[numberOfRewards - 1].Split(',').Select(int.Parse)];

        public void Validate()
        {
            // Without data, or with a number out of range, the objects stay as they were.
            if (_positions.Count == 0 || _rotations.Count == 0 || _scales.Count == 0 || _targetTransforms.Length == 0
                || NumberOfRewards < MinAmount || NumberOfRewards > MaxAmount)
                return;
            var layout = NumberOfRewards - 1;
            var places = _positions[layout].NestedCollection;
            // Runs to MaxAmount, not just to the number, so that the surplus is switched off: for
            // 3 of 9, objects 0 to 2 are on and 3 to 8 off. _targetTransforms needs at least
            // MaxAmount entries.
            for (var i = 0; i < MaxAmount; i++)
            {
                var target = _targetTransforms[i];
                target.Active = i < NumberOfRewards;
                // Objects without a stored place keep their transform; rotations and scales need
                // at least as many entries as the places used.
                if (i >= places.Count)
                    continue;
                target.Transform.LocalPosition = places[i];
                target.Transform.LocalAngles = _rotations[layout].NestedCollection[i];
                target.Transform.LocalScale = _scales[layout].NestedCollection[i];
            }
        }
    }
}
