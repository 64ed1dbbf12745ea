namespace Skarn.Client;

/// <summary>A bullet of the model's skin that a timeline fires.</summary>
public abstract class BulletClip : TimelineClip
{
    /// <summary>The reference that leads to the shooter.</summary>
    public string sourceRef = "";

    /// <summary>The one that leads to the place from which it comes.</summary>
    public string firePointRef = "";

    /// <summary>The bullet's name.</summary>
    public string key = "";

    protected override ClipBehaviour? CreateBehaviour(Director director) =>
        key != "" && director.Resolve<Node>(sourceRef) is { } source && director.Resolve<Node>(firePointRef) is { } firePoint ? CreateBehaviour(director, source, firePoint) : null;

    protected abstract ClipBehaviour? CreateBehaviour(Director director, Node source, Node firePoint);

    /// <summary>None for a model without skins.</summary>
    protected string? GetBulletKey(Node source) =>
        source.Get<IPlayerKeyProvider>() is { } player ? BulletManager.GetBulletKey(player.roleKey, player.skinIndex, key) : null;
}

/// <summary>Flies for as long as the clip lasts.</summary>
public sealed class FlyBulletClip : BulletClip
{
    public float speed;

    /// <summary>It hits something at its end; else it misses.</summary>
    public bool hasHit = true;

    protected override ClipBehaviour CreateBehaviour(Director director, Node source, Node firePoint) => new FlyBulletBehaviour(this, source, firePoint);

    sealed class FlyBulletBehaviour(FlyBulletClip clip, Node source, Node firePoint) : ClipBehaviour
    {
        int? m_id;

        protected override void OnClipStarted()
        {
            if (clip.GetBulletKey(source) is not { } bulletKey || BulletManager.current is not { } bullets) return;
            m_id = bullets.GetNextID();
            bullets.CreateFly(source, bulletKey, m_id.Value, firePoint.Position, firePoint.Rotation, clip.speed);
        }

        protected override void OnClipStopped()
        {
            if (m_id is not { } id || BulletManager.current is not { } bullets) return;
            if (clip.hasHit) bullets.HitFly(id);
            else bullets.MissFly(id);
            bullets.DestroyFly(id);
            m_id = null;
        }
    }
}

/// <summary>Ties the shooter for as long as the clip lasts.</summary>
public sealed class LinkBulletClip : BulletClip
{
    protected override ClipBehaviour CreateBehaviour(Director director, Node source, Node firePoint) => new LinkBulletBehaviour(this, source, firePoint);

    sealed class LinkBulletBehaviour(LinkBulletClip clip, Node source, Node firePoint) : ClipBehaviour
    {
        string? m_bulletKey;

        protected override void OnClipStarted()
        {
            m_bulletKey = clip.GetBulletKey(source);
            if (m_bulletKey != null) BulletManager.current?.CreateLink(source, m_bulletKey, firePoint.Position, firePoint.Rotation);
        }

        protected override void OnClipStopped()
        {
            if (m_bulletKey != null) BulletManager.current?.DestroyLink(source, m_bulletKey);
        }
    }
}

public sealed class RayBulletClip : BulletClip
{
    public string targetPointRef = "";

    protected override ClipBehaviour? CreateBehaviour(Director director, Node source, Node firePoint) =>
        director.Resolve<Node>(targetPointRef) is { } targetPoint ? new RayBulletBehaviour(this, source, firePoint, targetPoint) : null;

    sealed class RayBulletBehaviour(RayBulletClip clip, Node source, Node firePoint, Node targetPoint) : ClipBehaviour
    {
        protected override void OnClipStarted()
        {
            if (clip.GetBulletKey(source) is { } bulletKey) BulletManager.current?.CreateRay(source, bulletKey, firePoint.Position, firePoint.Rotation, targetPoint.Position);
        }
    }
}

/// <summary>Reaches its target in the time that the clip says, whatever becomes of the clip.</summary>
public sealed class TraceBulletClip : BulletClip
{
    public string targetRef = "";

    /// <summary>Seconds until it flies, and in flight.</summary>
    public float prepareTime, hitTime;

    protected override ClipBehaviour? CreateBehaviour(Director director, Node source, Node firePoint) =>
        director.Resolve<Node>(targetRef) is { } target ? new TraceBulletBehaviour(this, source, firePoint, target) : null;

    sealed class TraceBulletBehaviour(TraceBulletClip clip, Node source, Node firePoint, Node target) : ClipBehaviour
    {
        protected override void OnClipStarted()
        {
            if (clip.GetBulletKey(source) is { } bulletKey)
                BulletManager.current?.CreateTrace(source, bulletKey, firePoint.Position, firePoint.Rotation, target, clip.prepareTime, clip.hitTime);
        }
    }
}
