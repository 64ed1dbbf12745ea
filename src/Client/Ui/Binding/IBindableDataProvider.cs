namespace Skarn.Client;

/// <summary>A view model: answers values by key, and tells its sources when one has changed.</summary>
public interface IBindableDataProvider
{
    bool GetBool(string key);
    int GetInt(string key);
    string GetString(string key);
    float GetFloat(string key);
    Sprite? GetSprite(string key);
    Texture? GetTexture(string key);
    Color GetColor(string key);
    IEnumerable<IBindableDataProvider>? GetArrayData(string key);
    IBindableDataProvider? GetData(string key);
    BindAction? GetAction(string key);
    void SetBool(string key, bool value);
    void SetInt(string key, int value);
    void SetString(string key, string value);
    void SetFloat(string key, float value);
    void AddListener(IBindableDataSource? source);
    void RemoveListener(IBindableDataSource? source);
}

/// <summary>A command of a view model. It is given the view model's "ID".</summary>
public delegate void BindAction(string id);
