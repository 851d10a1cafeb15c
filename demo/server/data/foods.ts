/** `grams` and `kcal` are those of one portion. */
export interface Food {
  id: number
  categoryId: number
  name: string
  grams: number
  kcal: number
  icon: string
}

/** For each category, its foods by their icon: "name grams kcal". */
const CATALOGUE: Record<string, Record<string, string>> = {
  主食: {
    'cooked-rice': '米饭 200 232, 杂粮饭 200 236',
    'bowl-with-spoon': '小米粥 300 138, 燕麦粥 250 165',
    'dumpling': '菜包 120 240, 水饺 150 330',
    'flatbread': '馒头 100 223, 葱油饼 80 250',
    'bread': '全麦面包 80 197',
    'roasted-sweet-potato': '蒸红薯 200 172',
    'ear-of-corn': '煮玉米 150 168',
    'steaming-bowl': '阳春面 300 318',
  },
  家常菜: {
    'fish': '清蒸鲈鱼 180 198, 红烧带鱼 120 216, 清蒸黄鱼 150 165, 糖醋鲤鱼 150 240, 酸菜鱼 200 210',
    'tomato': '番茄炒蛋 200 172, 番茄炖牛腩 200 260, 番茄菜花 180 90',
    'poultry-leg': '香菇炖鸡 180 245, 白切鸡 120 240, 宫保鸡丁 150 295, 盐水鸭 100 230, 栗子烧鸡 180 290',
    'cut-of-meat': '芹菜炒牛肉 180 216, 酱牛肉 80 197, 青椒肉丝 150 225, 鱼香肉丝 150 255, 木须肉 180 250, 葱爆羊肉 150 270',
    'meat-on-bone': '红烧肉 100 395, 糖醋排骨 120 350, 狮子头 100 260, 粉蒸肉 100 330',
    'shrimp': '油爆虾 120 168, 白灼虾 120 112, 虾仁炒蛋 150 195, 龙井虾仁 120 130',
    'shallow-pan-of-food': '家常豆腐 200 230, 麻婆豆腐 200 250, 香干炒芹菜 180 160, 地三鲜 200 230, 蚂蚁上树 150 260',
    'cooking': '韭菜炒蛋 150 190, 苦瓜炒蛋 150 150, 肉末蒸蛋 150 165',
    'potato': '醋溜土豆丝 180 175, 土豆烧牛肉 200 250',
    'eggplant': '红烧茄子 180 190, 蒜泥茄子 180 95',
    'mushroom': '香菇菜心 180 85, 木耳炒山药 180 130',
    'beans': '干煸四季豆 150 165, 盐水毛豆 100 131',
    'lotus': '桂花糖藕 100 150, 荷塘小炒 180 115',
  },
  蔬菜: {
    'leafy-green': '清炒青菜 200 86, 凉拌菠菜 150 63, 醋溜白菜 200 82',
    'broccoli': '蒜蓉西兰花 180 104',
    'cucumber': '凉拌黄瓜 150 66',
    'carrot': '清炒胡萝卜 150 92',
  },
  汤羹: {
    'pot-of-food': '冬瓜汤 300 54, 紫菜蛋花汤 300 66, 鲫鱼豆腐汤 300 150',
    'bowl-with-spoon': '银耳羹 250 105',
  },
  蛋奶豆: {
    'egg': '水煮蛋 50 72, 茶叶蛋 50 76',
    'glass-of-milk': '牛奶 250 135, 豆浆 300 93',
    'cup-with-straw': '酸奶 150 108',
  },
  水果: {
    'red-apple': '苹果 200 106',
    'tangerine': '橙子 200 96',
    'banana': '香蕉 120 112',
    'pear': '梨 200 102',
    'grapes': '葡萄 150 68',
    'kiwi-fruit': '猕猴桃 100 61',
    'watermelon': '西瓜 300 93',
  },
  坚果: {
    chestnut: '核桃 20 129, 板栗 50 107',
    peanuts: '花生 20 115',
  },
}

/**
 * Ids follow the order of the catalogue from 1, so 主食 is 1 and 坚果 is 7. Moving or inserting a
 * category renumbers those behind it, and their foods with them.
 */
export const foodCategories = Object.keys(CATALOGUE).map((name, index) => ({ id: index + 1, name }))

/**
 * Each entry is cut at ", " into foods and each food at its spaces, so a name may hold no space.
 * The index starts anew in each category but runs on across icons: 米饭 becomes id 100 with 200
 * grams and 232 kcal, 杂粮饭 101 and 小米粥 102. A food put in the middle shifts the ids behind it, and
 * the 101st food of a category would take the first id of the next.
 */
export const foods: Food[] = foodCategories.flatMap(category => Object.entries(CATALOGUE[category.name])
  .flatMap(([icon, lines]) => lines.split(', ').map(line => [icon, ...line.split(' ')]))
  .map(([icon, name, grams, kcal], index) => ({ id: category.id * 100 + index, categoryId: category.id, name, grams: Number(grams), kcal: Number(kcal), icon })))

/**
 * Keeps the order of the names, since the meals destructure the result. Names must be spelled as
 * in the catalogue: an unknown one comes back as undefined, and a meal made with it adds up to NaN
 * kcal.
 */
export const foodsNamed = (...names: string[]) => names.map(name => foods.find(food => food.name === name)!)
