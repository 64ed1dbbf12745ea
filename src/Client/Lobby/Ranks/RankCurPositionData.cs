/*
 * Turns a score into a marker's offset between two bounds, signalling CurX whenever score or width
 * changes.
 */
namespace Skarn.Client;

/// <summary>The player's place between two prizes.</summary>
public sealed class RankCurPositionData(int score, int min, int max) : BindableDataProvider
{
    int m_Score = score;

    public int SizeX
    {
        get;
        set
        {
            field = value;
            SetChanged("CurX");
        }
    } = 100;

    public void SetScoreChanged(int score)
    {
        m_Score = score;
        SetChanged("CurX");
        SetChanged("Score");
    }

    /// <summary>
    /// With min 100, max 300 and SizeX 100, a score of 150 gives 25; scores outside stop at 0 or
    /// 100.
    /// </summary>
    public override int GetInt(string key) => key == "CurX" ? (int)(Math.Clamp((float)(m_Score - min) / (max - min), 0, 1) * SizeX) : 0;

    public override string GetString(string key) => key == "Score" ? $"{m_Score}" : "";
}
