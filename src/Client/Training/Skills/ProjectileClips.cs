using System.Text.Json.Serialization;

namespace Skarn.Client;

/// <summary>Its clips shoot.</summary>
public sealed class ProjectilePlayableTrack : TimelineTrack;

public sealed class ProjectilePlayableAsset : TimelineClip
{
    /// <summary>The reference that leads to the projectile.</summary>
    public string projectileRef = "";

    /// <summary>The reference that leads to the place it comes from.</summary>
    public string firePointRef = "";

    /// <summary>The skill says it before each play.</summary>
    [JsonIgnore] public float attack { get; set; }

    protected override ClipBehaviour? CreateBehaviour(Director director) =>
        director.Resolve<ProjectileBase>(projectileRef) is { } projectile ? new ProjectilePlayableBehaviour(projectile, attack, director.Resolve<Node>(firePointRef)) : null;

    sealed class ProjectilePlayableBehaviour(ProjectileBase projectile, float attack, Node? firePoint) : ClipBehaviour
    {
        protected override void OnClipStarted()
        {
            projectile.attack = attack;
            projectile.Shoot(firePoint);
        }

        protected override void OnClipStopped() => projectile.End();
    }
}
