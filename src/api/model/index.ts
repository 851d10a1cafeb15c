import { device } from './device'
import { find } from './find'
import { health } from './health'
import { login } from './login'
import { main } from './main'
import { message } from './message'
import { miniJump } from './miniJump'
import { program } from './program'
import { programNet } from './programNet'
import { report } from './report'
import { setting } from './setting'
import { user } from './user'

/** The back end. One line of a module is one call; type its answer when a page first uses it. */
export const ApiModel = { login, find, health, user, device, message, main, setting, program, programNet, miniJump, report }
