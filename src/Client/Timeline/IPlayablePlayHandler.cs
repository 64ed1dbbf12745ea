namespace Skarn.Client;

/// <summary>Plays timelines on the model whose root it is on. The time is where to begin, in seconds.</summary>
public interface IPlayablePlayHandler
{
    void Play(string playableName, float stateTime);
    void Stop(string playableName);
    void Play(TimelineAsset? playable, float stateTime);
    void Stop(TimelineAsset? playable);
}
