/*
 * Keeps idle item views, colliders and second meshes in queues, and lends them out.
 * LoadingFinishedSignal starts the filling, and only then can GetItem be called. A Get method
 * takes an idle object or makes a new one if its queue is empty; a Return method hides it and
 * queues it again. Returning a view also brings back its parts, because DeInitialize calls this
 * same pool. Once the service has ended, whatever comes back is destroyed instead.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Items;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Modules.HoleGame.Runtime.Interfaces
{
    /// <summary>Items and their parts, made before the first level and used again and again.</summary>
    public interface IHoleGameItemsPool
    {
        HoleGameItemView GetItem();
        void ReturnItem(HoleGameItemView itemView);
        BoxCollider GetBoxCollider();
        SphereCollider GetSphereCollider();
        CapsuleCollider GetCapsuleCollider();
        MeshCollider GetMeshCollider();
        void ReturnCollider(ItemCollider? collider);
        MeshViewComponents GetMeshViewComponents();
        void ReturnMeshViewComponents(MeshViewComponents meshViewComponents);
    }
}

namespace Modules.HoleGame.Runtime.Controllers
{
    public sealed class HoleGameItemsPool(IHoleGameConfiguration holeGameConfiguration) : GameService, IHoleGameItemsPool
    {
        /// <summary>
        /// How many are made in advance, not upper limits: the 1025th item is created when it is
        /// asked for.
        /// </summary>
        private const int Items = 1024, Boxes = 256, Spheres = 512, Capsules = 512, Meshes = 36, MeshViews = 8;

        private readonly Queue<HoleGameItemView> _itemPool = new(Items);
        private readonly Queue<BoxCollider> _boxColliders = new(Boxes);
        private readonly Queue<SphereCollider> _sphereColliders = new(Spheres);
        private readonly Queue<CapsuleCollider> _capsuleColliders = new(Capsules);
        private readonly Queue<MeshCollider> _meshColliders = new(Meshes);
        private readonly Queue<MeshViewComponents> _meshViewComponents = new(MeshViews);
        /// <summary>
        /// Holds the idle colliders and meshes, and is the parent that new items are cloned under.
        /// </summary>
        private SceneObject _poolParent = null!;
        /// <summary>
        /// True from InitializePools to DeinitializeAsync. It decides whether a returned object is
        /// queued or destroyed.
        /// </summary>
        private bool _initialized;

        public override Task InitializeAsync()
        {
            // Nothing is created yet; the queues stay empty until the signal comes.
            Listen<LoadingFinishedSignal>(InitializePools);
            return Task.CompletedTask;
        }

        public override Task DeinitializeAsync()
        {
            if (_initialized)
                _poolParent.Destroy();
            _initialized = false;
            return base.DeinitializeAsync();
        }

        public void InitializePools()
        {
            _poolParent = GameHost.Current.World.Add(new SceneObject(nameof(HoleGameItemsPool)) { SurvivesLoads = true });
            // Must be set before the filling: the Return methods used for it would otherwise
            // destroy each new part.
            _initialized = true;
            for (var i = 0; i < Items; i++)
            {
                // Queued directly, not through ReturnItem, which would strip a view that has never
                // been dressed.
                var item = CreateItem();
                item.SceneObject.Active = false;
                _itemPool.Enqueue(item);
            }
            Fill(Boxes, Create<BoxCollider>);
            Fill(Spheres, Create<SphereCollider>);
            Fill(Capsules, Create<CapsuleCollider>);
            Fill(Meshes, Create<MeshCollider>);
            for (var i = 0; i < MeshViews; i++)
                ReturnMeshViewComponents(CreateMeshView());
        }

        public HoleGameItemView GetItem()
        {
            if (!_initialized)
                throw new InvalidOperationException("Pool not initialized. Wait for LoadingFinishedSignal.");
            return _itemPool.TryDequeue(out var idle) ? idle : CreateItem();
        }

        /// <summary>
        /// Hand in a view only once per loan, as the queue isn't searched for duplicates, and don't
        /// use it afterwards: it may already be another item.
        /// </summary>
        public void ReturnItem(HoleGameItemView itemView)
        {
            if (!_initialized)
            {
                itemView.SceneObject.Destroy();
                return;
            }
            // Strips the view before it is queued, so that GetItem hands out one without parts,
            // speed or effect.
            itemView.DeInitialize();
            _itemPool.Enqueue(itemView);
        }

        public BoxCollider GetBoxCollider() => Take(_boxColliders);
        public SphereCollider GetSphereCollider() => Take(_sphereColliders);
        public CapsuleCollider GetCapsuleCollider() => Take(_capsuleColliders);
        public MeshCollider GetMeshCollider() => Take(_meshColliders);

        /// <summary>
        /// Null is ignored. The collider's own type picks the queue, so callers needn't know where
        /// it came from.
        /// </summary>
        public void ReturnCollider(ItemCollider? collider)
        {
            if (collider == null)
                return;
            if (!_initialized)
            {
                collider.SceneObject.Destroy();
                return;
            }
            PutAway(collider.SceneObject);
            switch (collider)
            {
                case BoxCollider box: _boxColliders.Enqueue(box); break;
                case SphereCollider sphere: _sphereColliders.Enqueue(sphere); break;
                case CapsuleCollider capsule: _capsuleColliders.Enqueue(capsule); break;
                case MeshCollider mesh: _meshColliders.Enqueue(mesh); break;
            }
        }

        public MeshViewComponents GetMeshViewComponents() => _meshViewComponents.TryDequeue(out var idle) ? idle : CreateMeshView();

        public void ReturnMeshViewComponents(MeshViewComponents meshViewComponents)
        {
            var mesh = meshViewComponents.Mesh;
            if (!_initialized)
            {
                // The mesh may have been destroyed already, together with its item.
                if (mesh.Alive())
                    mesh.SceneObject.Destroy();
                return;
            }
            mesh.Shape = null;
            // ShowMesh sets a tint only for materials with paints, so the last item's colour must
            // not remain.
            mesh.Tint = Color.White;
            PutAway(mesh.SceneObject);
            _meshViewComponents.Enqueue(meshViewComponents);
        }

        private HoleGameItemView CreateItem()
        {
            var item = holeGameConfiguration.ItemTemplate.Clone(_poolParent).Get<HoleGameItemView>()!;
            // Without this, the view couldn't borrow colliders, and TryInitialize would throw for
            // an item that has some.
            item.AssignPool(this);
            return item;
        }

        private T Create<T>() where T : ItemCollider, new() => CreatePart("Pooled_" + typeof(T).Name).Add(new T());
        private MeshViewComponents CreateMeshView() => new(CreatePart("Pooled_MeshView").Add(new BoardMesh()));

        private SceneObject CreatePart(string name)
        {
            // Inactive from the start; whoever borrows the part activates it after placing it
            // under the item.
            var part = new SceneObject(name) { Active = false };
            _poolParent.Add(part);
            return part;
        }

        /// <summary>
        /// New colliders take the same way as returned ones, which sorts them into their queues.
        /// </summary>
        private void Fill(int count, Func<ItemCollider> create)
        {
            for (var i = 0; i < count; i++)
                ReturnCollider(create());
        }

        private T Take<T>(Queue<T> idle) where T : ItemCollider, new() => idle.TryDequeue(out var part) ? part : Create<T>();

        private void PutAway(SceneObject part)
        {
            // Takes the part away from its item, so that it no longer follows that item's object.
            part.SetParent(_poolParent);
            part.Active = false;
        }
    }
}
