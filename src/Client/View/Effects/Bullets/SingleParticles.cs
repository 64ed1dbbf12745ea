namespace Skarn.Client;

/// <summary>For particle systems of which each particle is a thing that somebody makes, steers and ends.</summary>
static class SingleParticles
{
    /// <summary>It emits nothing by itself, never switches itself off, and keeps the place of its particles when its node moves.</summary>
    public static void Prepare(ParticleSystem particles, int? maxCount = null)
    {
        particles.Local = particles.Loop = particles.PlayOnStart = particles.Emission = false;
        particles.StopAction = ParticleStopAction.None;
        particles.MaxCount = maxCount ?? particles.MaxCount;
        particles.Node.Active = true;
        particles.Play();
    }
}
