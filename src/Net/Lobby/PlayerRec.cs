namespace Skarn.Net;

/// <summary>Names of the player's records that clients read, with the enum of their columns. Flags are 64 in each row.</summary>
public static class PlayerRec
{
    // What he owns.
    public const string player_bag_material_rec = "player_bag_material_rec";        // AmountRecColumn
    public const string player_bag_item_rec = "player_bag_item_rec";                // AmountRecColumn
    public const string player_icon_rec = "player_icon_rec";                        // flags
    public const string player_title_rec = "player_title_rec";                      // flags
    public const string player_hero_rec = "player_hero_rec";                        // PlayerHeroRecColumn
    public const string player_talent_rec = "player_talent_rec";                    // TalentRecColumn
    public const string player_jewel_bag_rec = "player_jewel_bag_rec";              // JewelBagRec
    public const string jewel_plan_rec = "jewel_plan_rec";                          // JewelPlanRec
    public const string jewel_plan_name_rec = "jewel_plan_name_rec";                // JewelPlanNameRec
    public const string jewel_plan_ref_rec = "jewel_plan_ref_rec";                  // JewelPlanRefRec
    public const string onlinestore_buycount_rec = "onlinestore_buycount_rec";      // AmountRecColumn, by the numbers of the goods

    // What he has done.
    public const string player_battle_count_rec = "player_battle_count_rec";        // AmountRecColumn, by the kinds of battle
    public const string battle_history_rec = "battle_history_rec";                  // PlayerBattleHistoryRecColumn
    public const string player_rank_rec = "player_rank_rec";                        // RankRec
    public const string player_rank_history = "player_rank_history";                // RankHistoryRecColumn
    public const string player_guide_rec = "player_guide_rec";                      // keys
    public const string questionnaire_rec = "questionnaire_rec";                    // QuestionnaireRecColumn
    public const string task_rec = "task_rec";                                      // RecTaskColumn

    // Rewards that he has taken.
    public const string player_achievement_rec = "player_achievement_rec";          // flags
    public const string rank_score_reward_rec = "rank_score_reward_rec";            // flags of the season's prizes
    public const string adventure_free_reward_rec = "adventure_free_reward_rec";    // flags of levels
    public const string adventure_vip_reward_rec = "adventure_vip_reward_rec";      // flags of levels
    public const string totalonline_reward_rec = "totalonline_reward_rec";          // numbers
    public const string extrareward_rec = "extrareward_rec";                        // ExtraRewardRecColumn

    // Others.
    public const string sociality_rec = "sociality_rec";                            // SocialityRecColumn
    public const string sociality_inviter_rec = "sociality_inviter_rec";            // uids of those who wait for an answer
    public const string send_friendpoint_rec = "send_friendpoint_rec";              // uids of those who have got points today
    public const string attention_rec = "attention_rec";                            // AttentionRecColumn
    public const string team_rec = "team_rec";                                      // TeamRecColumn
    public const string queue_confirm_rec = "queue_confirm_rec";                    // RecQueueConfirmColumn
}
